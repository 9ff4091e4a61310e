import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/patient-identity/verification/PatientVerifyScreen').then((m) => m.PatientVerifyScreen),
);
