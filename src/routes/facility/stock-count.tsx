import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function StockCountScreen() {
  return <NotBuiltYet name="Stock count" />;
}
