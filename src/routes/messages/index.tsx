import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/messaging/team/TeamMessagesScreen').then((m) => m.TeamMessagesScreen));
