import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/inpatient/admission/AdmissionChart').then((m) => m.AdmissionChart));
