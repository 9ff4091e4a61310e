import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function TheatreTab() {
  return <NotBuiltYet name="Theatre" />;
}
