import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/account/profile/ProProfile').then((m) => m.ProProfile));
