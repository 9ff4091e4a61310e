import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/lab/home/LabTab').then((m) => m.LabTab));
