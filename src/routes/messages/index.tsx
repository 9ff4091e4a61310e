import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/messaging/team/TeamMessagesScreen').then((m) => m.TeamMessagesScreen));
