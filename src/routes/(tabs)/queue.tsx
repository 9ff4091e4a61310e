import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/queue/triage/QueueScreen').then((m) => m.QueueScreen));
