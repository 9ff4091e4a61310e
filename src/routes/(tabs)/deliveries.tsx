import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function DeliveriesScreen() {
  return <NotBuiltYet name="Deliveries" />;
}
