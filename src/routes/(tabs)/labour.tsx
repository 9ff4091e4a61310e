import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function LabourTab() {
  return <NotBuiltYet name="Labour" />;
}
