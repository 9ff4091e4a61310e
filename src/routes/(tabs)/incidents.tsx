import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/specialty/incidents/IncidentsTab').then((m) => m.IncidentsTab));
