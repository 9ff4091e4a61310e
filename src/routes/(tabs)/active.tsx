import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ActiveDeliveriesScreen() {
  return <NotBuiltYet name="Active deliveries" />;
}
