import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function CarePlanScreen() {
  return <NotBuiltYet name="Care plan" />;
}
