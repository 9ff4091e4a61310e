import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function LabIncomingScreen() {
  return <NotBuiltYet name="Lab incoming" />;
}
