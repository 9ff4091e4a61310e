import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function CareConnectScreen() {
  return <NotBuiltYet name="Care connect" />;
}
