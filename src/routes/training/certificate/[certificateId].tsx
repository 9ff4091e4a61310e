import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/training/TrainingCertificateScreen').then((m) => m.TrainingCertificateScreen),
);
