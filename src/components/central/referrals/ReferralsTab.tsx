import { router } from 'expo-router';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Screen } from '@/ui/screens/Screen';

import { referralsTabModeFor } from './lookup';
import { ReferralStatusLookup } from './ReferralStatusLookup';

export function ReferralsTab() {
  const role = useAuthStore(({ user }) => user?.role);
  return referralsTabModeFor(role) === 'status_lookup' ? <ReferralStatusLookup /> : <ReferralMarketplaceLink />;
}

const ReferralMarketplaceLink = () => (
  <Screen scroll title="Referrals" subtitle="Facility and network referrals" headerRight={<HeaderActions />}>
    <Card gap="md">
      <CardHead title="Referral marketplace" caption="Browse and manage referrals from the network board." />
      <Button label="Open referrals" onPress={() => router.push('/referral-marketplace')} />
    </Card>
  </Screen>
);
