import { useState } from 'react';

import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { POLL_INTERVALS } from '@/core/api/settings';
import { usePoll } from '@/core/data/usePoll';
import { titleCase } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ListState } from '@/ui/lists/ListState';
import { Rows } from '@/ui/lists/Rows';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';

import { ClaimCard } from './ClaimCard';
import { loadClaims, loadPolicies, loadProviders } from './claims';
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

  return (
    <Screen scroll refreshing={claims.isRefreshing} onRefresh={claims.refresh}>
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
      <Stack>
        <SegmentedTabs
          options={[
            { value: 'claims', label: 'Claims', badge: claims.data?.length },
            { value: 'providers', label: 'Providers' },
            { value: 'policies', label: 'Policies' },
          ]}
          value={section}
          onChange={setSection}
        />
        <ListState of={shown} isEmpty={!shown.data?.length} skeletons={3} whenStale="nothing" empty={EMPTY[section]}>
          <Rows equal={340}>
            {section === 'claims' &&
              claims.data?.map((claim) => <ClaimCard key={claim.id} claim={claim} actions={actions} />)}
            {section === 'providers' &&
              providers.data?.map(({ id, name, adapter, website, isActive }) => (
                <Card key={id} gap="xs">
                  <CardHead title={`🏥 ${name}`} caption={adapter && `${adapter} adapter`}>
                    <StatusBadge status={isActive ? 'active' : 'inactive'} />
                  </CardHead>
                  <Caption text={website} tone="primary" />
                </Card>
              ))}
            {section === 'policies' &&
              policies.data?.map(({ id, memberId, status, terms, eligibility, checkedAt }) => (
                <Card key={id} gap="sm">
                  <CardHead title={`Member: ${memberId}`} caption={terms}>
                    <StatusBadge status={status} />
                  </CardHead>
                  {!!eligibility && (
                    <Row wrap>
                      <StatusBadge status={eligibility} label={titleCase(eligibility)} />
                      <AgeCaption of="Checked" since={checkedAt} />
                    </Row>
                  )}
                </Card>
              ))}
          </Rows>
        </ListState>
      </Stack>
    </Screen>
  );
}
