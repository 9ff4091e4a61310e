import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/radiology/order/ImagingOrderScreen').then((m) => m.ImagingOrderScreen),
);
