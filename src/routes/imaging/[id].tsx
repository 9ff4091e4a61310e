import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ImagingOrderScreen() {
  return <NotBuiltYet name="Imaging order" />;
}
