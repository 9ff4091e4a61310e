import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/facility/directory/FacilitiesScreen').then((m) => m.FacilitiesScreen));
