import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/central/escalations/EscalationsTab').then((m) => m.EscalationsTab));
