import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function HistoryScreen() {
  return <NotBuiltYet name="History" />;
}
