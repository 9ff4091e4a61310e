import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/radiology/intake/NewRadiologyOrderScreen').then((m) => m.NewRadiologyOrderScreen),
);
