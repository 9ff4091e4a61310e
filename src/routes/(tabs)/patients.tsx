import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/records/patients/PatientsTab').then((m) => m.PatientsTab));
