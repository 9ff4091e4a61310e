import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/radiology/commissions/RadiologyCommissionsScreen').then((m) => m.RadiologyCommissionsScreen),
);
