import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/facility/assets/StockCountScreen').then((m) => m.StockCountScreen));
