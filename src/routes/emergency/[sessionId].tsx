import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function EmergencyScreen() {
  return <NotBuiltYet name="Emergency" />;
}
