import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/lab/home/LabTab').then((m) => m.LabTab));
