import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/central/referrals/ReferralsTab').then((m) => m.ReferralsTab));
