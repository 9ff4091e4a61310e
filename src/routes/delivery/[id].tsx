import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function DeliveryDetailScreen() {
  return <NotBuiltYet name="Delivery detail" />;
}
