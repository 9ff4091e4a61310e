import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function InventoryScreen() {
  return <NotBuiltYet name="Inventory" />;
}
