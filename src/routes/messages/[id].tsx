import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/messaging/team/ConversationScreen').then((m) => m.ConversationScreen));
