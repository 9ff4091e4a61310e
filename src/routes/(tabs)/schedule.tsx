import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ScheduleScreen() {
  return <NotBuiltYet name="Schedule" />;
}
