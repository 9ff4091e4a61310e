import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/central/attention/AttentionScreen').then((m) => m.AttentionScreen));
