import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/practice/invites/PracticeInviteScreen').then((m) => m.PracticeInviteScreen),
);
