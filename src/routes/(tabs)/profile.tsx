import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/account/ProProfile').then((m) => m.ProProfile));
