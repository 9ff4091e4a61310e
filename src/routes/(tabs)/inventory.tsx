import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/pharmacy/stock/InventoryScreen').then((m) => m.InventoryScreen));
