import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function SurveillanceTab() {
  return <NotBuiltYet name="Surveillance" />;
}
