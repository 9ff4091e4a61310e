import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/patient-identity/assistance/PatientAssistScreen').then((m) => m.PatientAssistScreen),
);
