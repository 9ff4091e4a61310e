import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/ProRegistrationScreen').then((m) => m.ProRegistrationScreen));
