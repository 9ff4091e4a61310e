import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/facility/assets/StockCountScreen').then((m) => m.StockCountScreen));
