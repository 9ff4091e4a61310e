import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function RadiologyCommissionsScreen() {
  return <NotBuiltYet name="Radiology commissions" />;
}
