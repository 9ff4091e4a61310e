import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/training/certificate/TrainingCertificateScreen').then((m) => m.TrainingCertificateScreen),
);
