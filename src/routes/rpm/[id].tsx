import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function RpmDetail() {
  return <NotBuiltYet name="Remote-monitoring patient" />;
}
