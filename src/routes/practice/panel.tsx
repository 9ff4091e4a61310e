import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PracticePanelScreen() {
  return <NotBuiltYet name="Practice panel" />;
}
