import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ClaimDetailScreen() {
  return <NotBuiltYet name="Claim detail" />;
}
