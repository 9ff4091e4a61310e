import { useState } from 'react';

import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { POLL_INTERVALS } from '@/core/api/settings';
import { usePoll } from '@/core/data/usePoll';
import { titleCase } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { PairedList } from '@/ui/lists/PairedList';
import { Row } from '@/ui/Row';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';

import { ClaimCard } from './ClaimCard';
import { type HmoProvider, type InsurancePolicy, loadClaims, loadPolicies, loadProviders } from './claims';
import { useClaimActions } from './useClaimActions';

const EMPTY = {
  claims: { emoji: '📋', title: 'No insurance claims', description: 'Claims submitted to HMOs will appear here.' },
  providers: {
    emoji: '🏥',
    title: 'No HMO providers',
    description: 'Registered Nigerian HMO/insurance providers will appear here.',
  },
  policies: {
    emoji: '💳',
    title: 'No insurance policies',
    description: 'Patient insurance policies will appear here once enrolled.',
  },
};

export function InsuranceScreen() {
  const [section, setSection] = useState<keyof typeof EMPTY>('claims');
  const claims = usePoll(loadClaims, { interval: POLL_INTERVALS.notifications });
  const providers = usePoll(loadProviders, { interval: 300_000 });
  const policies = usePoll(loadPolicies, { interval: 300_000 });
  const actions = useClaimActions(claims.refresh);
  const shown = { claims, providers, policies }[section];
  const inFlight = claims.data?.filter(({ isInFlight }) => isInFlight).length;

  const cards = {
    claims: claims.data?.map((claim) => <ClaimCard key={claim.id} claim={claim} actions={actions} />),
    providers: providers.data?.map((provider) => <ProviderCard key={provider.id} provider={provider} />),
    policies: policies.data?.map((policy) => <PolicyCard key={policy.id} policy={policy} />),
  }[section];

  return (
    <PairedList
      refreshing={claims.isRefreshing}
      onRefresh={claims.refresh}
      data={cards ?? []}
      keyExtractor={(card) => String(card.key)}
      renderItem={({ item }) => item}
      state={{ of: shown, skeletons: 3, whenStale: 'nothing', empty: EMPTY[section] }}
      ListHeaderComponent={
        <Stack gap="none" bottom="md">
          <WorkHeader
            context="HMO & Insurance"
            live={!!inFlight && !claims.stale}
            liveLabel={`${inFlight} pending`}
            stats={{
              Drafts: claims.data?.filter(({ isDraft }) => isDraft).length,
              Active: inFlight,
              Providers: providers.data?.length,
            }}
          />
          <SegmentedTabs
            options={[
              { value: 'claims', label: 'Claims', badge: claims.data?.length },
              { value: 'providers', label: 'Providers' },
              { value: 'policies', label: 'Policies' },
            ]}
            value={section}
            onChange={setSection}
          />
        </Stack>
      }
    />
  );
}

const ProviderCard = ({ provider: { name, adapter, website, isActive } }: { provider: HmoProvider }) => (
  <Card gap="xs">
    <CardHead title={`🏥 ${name}`} caption={adapter && `${adapter} adapter`}>
      <StatusBadge status={isActive ? 'active' : 'inactive'} />
    </CardHead>
    <Caption text={website} tone="primary" />
  </Card>
);

const PolicyCard = ({ policy }: { policy: InsurancePolicy }) => (
  <Card gap="sm">
    <CardHead title={`Member: ${policy.memberId}`} caption={policy.terms}>
      <StatusBadge status={policy.status} />
    </CardHead>
    {!!policy.eligibility && (
      <Row wrap>
        <StatusBadge status={policy.eligibility} label={titleCase(policy.eligibility)} />
        <AgeCaption of="Checked" since={policy.checkedAt} />
      </Row>
    )}
  </Card>
);
