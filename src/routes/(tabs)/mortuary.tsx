import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/specialty/mortuary/MortuaryTab').then((m) => m.MortuaryTab));
