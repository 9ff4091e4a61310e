import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/central/pulse/PulseScreen').then((m) => m.PulseScreen));
