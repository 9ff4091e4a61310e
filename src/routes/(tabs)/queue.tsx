import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/queue/triage/QueueScreen').then((m) => m.QueueScreen));
