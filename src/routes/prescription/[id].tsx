import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/pharmacy/prescription/PrescriptionDetail').then((m) => m.PrescriptionDetail),
);
