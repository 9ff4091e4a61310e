import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/central/follow-ups/FollowUpsScreen').then((m) => m.FollowUpsScreen));
