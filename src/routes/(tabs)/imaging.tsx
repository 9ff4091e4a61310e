import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ImagingTab() {
  return <NotBuiltYet name="Imaging" />;
}
