import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/radiology/intake/NewRadiologyOrderScreen').then((m) => m.NewRadiologyOrderScreen),
);
