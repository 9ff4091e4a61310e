import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/records/patients/PatientsTab').then((m) => m.PatientsTab));
