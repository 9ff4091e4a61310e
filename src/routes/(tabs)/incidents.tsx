import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/specialty/incidents/IncidentsTab').then((m) => m.IncidentsTab));
