import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/ProLoginScreen').then((m) => m.ProLoginScreen));
