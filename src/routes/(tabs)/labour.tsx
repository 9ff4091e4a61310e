import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/specialty/labour/LabourTab').then((m) => m.LabourTab));
