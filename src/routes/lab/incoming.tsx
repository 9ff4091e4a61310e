import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/lab/console/LabIncomingScreen').then((m) => m.LabIncomingScreen));
