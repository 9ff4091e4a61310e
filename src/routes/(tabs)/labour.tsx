import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/specialty/labour/LabourTab').then((m) => m.LabourTab));
