import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function TrainingPlayerScreen() {
  return <NotBuiltYet name="Lesson" />;
}
