import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/patient-identity/assistance/PatientAssistScreen').then((m) => m.PatientAssistScreen),
);
