import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/radiology/commissions/RadiologyCommissionsScreen').then((m) => m.RadiologyCommissionsScreen),
);
