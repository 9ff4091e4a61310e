import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/pharmacy/prescription/PrescriptionDetail').then((m) => m.PrescriptionDetail),
);
