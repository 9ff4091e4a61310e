import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/records/dashboards/PatientsTab').then((m) => m.PatientsTab));
