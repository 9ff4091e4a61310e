import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function AttentionScreen() {
  return <NotBuiltYet name="Attention" />;
}
