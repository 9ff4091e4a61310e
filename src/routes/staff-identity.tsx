import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/account/StaffIdentityScreen').then((m) => m.StaffIdentityScreen));
