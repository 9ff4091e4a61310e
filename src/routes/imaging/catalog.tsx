import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function RadiologyCatalogScreen() {
  return <NotBuiltYet name="Radiology catalog" />;
}
