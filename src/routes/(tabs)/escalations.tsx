import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/central/escalations/EscalationsTab').then((m) => m.EscalationsTab));
