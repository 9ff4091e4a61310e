import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/specialty/monitoring/RpmAlertsScreen').then((m) => m.RpmAlertsScreen));
