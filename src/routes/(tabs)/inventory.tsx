import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/pharmacy/stock/InventoryScreen').then((m) => m.InventoryScreen));
