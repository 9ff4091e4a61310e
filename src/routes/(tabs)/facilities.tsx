import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/facility/directory/FacilitiesScreen').then((m) => m.FacilitiesScreen));
