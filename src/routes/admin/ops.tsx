import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function AdminOpsScreen() {
  return <NotBuiltYet name="Platform operations" />;
}
