import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function NewRadiologyOrderScreen() {
  return <NotBuiltYet name="New radiology order" />;
}
