import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/facility/directory/FacilityDetail').then((m) => m.FacilityDetail));
