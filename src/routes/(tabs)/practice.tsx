import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PracticeWorkspace() {
  return <NotBuiltYet name="Practice" />;
}
