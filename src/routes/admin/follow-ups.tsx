import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/central/follow-ups/FollowUpsScreen').then((m) => m.FollowUpsScreen));
