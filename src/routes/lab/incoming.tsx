import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/lab/console/LabIncomingScreen').then((m) => m.LabIncomingScreen));
