import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function WalkInDetail() {
  return <NotBuiltYet name="Walk-in" />;
}
