import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/specialty/mortuary/MortuaryTab').then((m) => m.MortuaryTab));
