import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function RpmAlertsScreen() {
  return <NotBuiltYet name="Remote-monitoring alerts" />;
}
