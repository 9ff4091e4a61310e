import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/messaging/care-team/CareTeamInboxScreen').then((m) => m.CareTeamInboxScreen),
);
