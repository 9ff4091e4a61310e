import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/messaging/team/ConversationScreen').then((m) => m.ConversationScreen));
