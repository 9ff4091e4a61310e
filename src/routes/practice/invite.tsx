import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/practice/invites/PracticeInviteScreen').then((m) => m.PracticeInviteScreen),
);
