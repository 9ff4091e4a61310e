import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/inpatient/admission/AdmissionChart').then((m) => m.AdmissionChart));
