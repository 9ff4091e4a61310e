import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function CareTeamInboxScreen() {
  return <NotBuiltYet name="Care team inbox" />;
}
