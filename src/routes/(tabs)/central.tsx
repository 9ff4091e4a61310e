import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function CentralHomeScreen() {
  return <NotBuiltYet name="Central home" />;
}
