import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/central/attention/AttentionScreen').then((m) => m.AttentionScreen));
