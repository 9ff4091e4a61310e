import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ScanScreen() {
  return <NotBuiltYet name="Scan" />;
}
