import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PulseScreen() {
  return <NotBuiltYet name="Platform pulse" />;
}
