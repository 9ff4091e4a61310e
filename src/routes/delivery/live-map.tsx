import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function LiveMapScreen() {
  return <NotBuiltYet name="Live map" />;
}
