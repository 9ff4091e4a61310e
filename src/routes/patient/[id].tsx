import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function UnifiedPatientChartScreen() {
  return <NotBuiltYet name="Patient chart" />;
}
