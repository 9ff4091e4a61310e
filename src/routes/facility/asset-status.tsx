import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function AssetStatusScreen() {
  return <NotBuiltYet name="Asset status" />;
}
