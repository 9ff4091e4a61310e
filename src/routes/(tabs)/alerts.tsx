import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/specialty/monitoring/RpmAlertsScreen').then((m) => m.RpmAlertsScreen));
