import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/auth/sign-in/ProLoginScreen').then((m) => m.ProLoginScreen));
