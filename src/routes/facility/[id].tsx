import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/facility/directory/FacilityDetail').then((m) => m.FacilityDetail));
