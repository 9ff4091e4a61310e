import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function TodayTab() {
  return <NotBuiltYet name="Today" />;
}
