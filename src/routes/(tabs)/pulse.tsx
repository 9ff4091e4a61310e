import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/central/pulse/PulseScreen').then((m) => m.PulseScreen));
