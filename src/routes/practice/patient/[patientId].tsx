import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PracticePatientFolder() {
  return <NotBuiltYet name="Practice patient folder" />;
}
