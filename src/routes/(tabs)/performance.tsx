import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PerformanceScreen() {
  return <NotBuiltYet name="Performance" />;
}
