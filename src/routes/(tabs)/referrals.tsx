import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/central/referrals/ReferralsTab').then((m) => m.ReferralsTab));
