import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/training/certificate/TrainingCertificateScreen').then((m) => m.TrainingCertificateScreen),
);
