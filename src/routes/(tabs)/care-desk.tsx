import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function CareDeskScreen() {
  return <NotBuiltYet name="Care desk" />;
}
