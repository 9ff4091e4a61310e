import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function WardScreen() {
  return <NotBuiltYet name="Ward" />;
}
