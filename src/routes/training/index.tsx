import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function TrainingHomeScreen() {
  return <NotBuiltYet name="Training" />;
}
