import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/account/profile/ProProfile').then((m) => m.ProProfile));
