import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/radiology/order/ImagingOrderScreen').then((m) => m.ImagingOrderScreen),
);
