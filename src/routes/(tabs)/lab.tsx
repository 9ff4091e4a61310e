import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function LabTab() {
  return <NotBuiltYet name="Lab" />;
}
