import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/patient-identity/verification/PatientVerifyScreen').then((m) => m.PatientVerifyScreen),
);
