import { useState } from 'react';

import { NetworkReferralSheet } from '@/components/consult/referrals/NetworkReferralSheet';
import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { referralMarketplaceApi } from '@/core/api/endpoints/referrals';
import { usePoll } from '@/core/data/usePoll';
import { choicesOf } from '@/core/rules/choices';
import { useFacilityId } from '@/core/session/useFacilityId';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { EmptyState } from '@/ui/EmptyState';
import { haptic } from '@/ui/haptic';
import { PairedList } from '@/ui/lists/PairedList';
import { PillTabs } from '@/ui/PillTabs';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { SectionHeader } from '@/ui/SectionHeader';
import { useAction } from '@/ui/sending/useAction';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { ReasonSheet } from '@/ui/sheets/ReasonSheet';
import { Stack } from '@/ui/Stack';

import { AcceptanceCard } from './AcceptanceCard';
import { ReferralCard } from './ReferralCard';
import { ReferralMetrics } from './ReferralMetrics';
import { awaitsReceiver, readMarketplaceStats, readReferrals, type Referral } from './referrals';

const FILTERS = choicesOf(['pending', 'accepted', 'completed', 'all']);

const passes = (referral: Referral, filter: string) =>
  filter === 'pending' ? awaitsReceiver(referral) : filter === 'all' || referral.status === filter;

const ACCEPTED = { status: 'accepted', trackingStatus: '' };

const NONE_FOUND = {
  emoji: '🏥',
  title: 'No referrals found',
  description: 'No referrals match the selected filter.',
};
const NONE_SENT = {
  emoji: '🏥',
  title: 'No sent referrals yet',
  description: 'Tap + Refer to Network above to refer a patient to a lab, pharmacy or hospital.',
};

/** A facility's referral desk: what is offered to it, and what it has sent. */
export function ReferralMarketplaceScreen() {
  const facilityId = useFacilityId();
  if (facilityId) return <Marketplace key={facilityId} facilityId={facilityId} />;
  return (
    <Screen scroll back={false}>
      <WorkHeader context="Referral Marketplace" left={<BackNav />} />
      <EmptyState
        emoji="🏥"
        title="No facility selected"
        description="Select an active facility appointment before viewing or accepting referrals."
      />
    </Screen>
  );
}

function Marketplace({ facilityId }: { facilityId: string }) {
  const often = { interval: 30_000 };
  const stats = usePoll(() => referralMarketplaceApi.stats().then(readMarketplaceStats), often);
  const inbound = usePoll(() => referralMarketplaceApi.marketplace().then(readReferrals), often);
  const sent = usePoll(
    () => referralMarketplaceApi.list({ direction: 'outgoing', facilityId }).then(readReferrals),
    often,
  );
  const [isIncoming, setIncoming] = useState(true);
  const [filter, setFilter] = useState('pending');
  const {
    row: declining,
    open: decline,
    close: endDeclining,
  } = useOpenRow(inbound.data?.filter(awaitsReceiver), 'This referral awaits no answer any more.');
  const [isReferring, setReferring] = useState(false);
  const { run, busy } = useAction();
  const shown = isIncoming ? inbound : sent;

  const refresh = () => Promise.all([inbound.refresh(), stats.refresh()]);
  const accept = ({ id, patientName }: Referral) =>
    run(id, () => referralMarketplaceApi.accept(id), {
      about: patientName,
      ok: 'Referral accepted! Patient record shared.',
      fail: 'Could not accept referral',
      buzz: 'success',
      // The list may not be readable just now: pressed again, one's own answer would be taken for another facility's.
      then: () => inbound.update((held) => held.map((one) => (one.id === id ? { ...one, ...ACCEPTED } : one))),
      refresh,
    });
  const refer = () => {
    haptic.select();
    setReferring(true);
  };
  const switchView = () => {
    haptic.select();
    setIncoming(!isIncoming);
  };
  const showSent = () => {
    setIncoming(false);
    // It may have been accepted at once.
    setFilter('all');
    void Promise.all([sent.refresh(), refresh()]);
  };

  return (
    <>
      <PairedList
        back={false}
        onRefresh={() => Promise.all([shown.refresh(), stats.refresh()])}
        ListHeaderComponent={
          <>
            <WorkHeader
              context="Referral Marketplace"
              left={<BackNav />}
              live={!!inbound.data && !inbound.stale}
              liveLabel="network live"
            />
            <Stack>
              <Row equal={200}>
                <Button label="+ Refer to Network" onPress={refer} />
                <Button
                  label={isIncoming ? 'View Sent Referrals' : 'View Incoming Marketplace'}
                  variant="outline"
                  onPress={switchView}
                />
              </Row>
              <AcceptanceCard />
              <ReferralMetrics of={stats} />
              <PillTabs options={FILTERS} value={filter} onChange={setFilter} />
              <SectionHeader title={isIncoming ? 'Inbound Marketplace' : 'Sent Referrals'} />
            </Stack>
          </>
        }
        data={shown.data?.filter((referral) => passes(referral, filter)) ?? []}
        state={{
          of: shown,
          skeletons: 3,
          fail: 'Failed to load referrals',
          empty: isIncoming || sent.data?.length ? NONE_FOUND : NONE_SENT,
        }}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <ReferralCard
            referral={item}
            canDecide={isIncoming && awaitsReceiver(item)}
            isBusy={busy(item.id)}
            onAccept={accept}
            onDecline={decline}
          />
        )}
      />
      {declining && (
        <ReasonSheet
          key={declining.id}
          visible
          about={declining.patientName}
          thing={`decline ${declining.id}`}
          title="Decline Referral"
          intro={`Are you sure you want to decline this referral for ${declining.patientName || 'patient'}?`}
          label="Reason for declining (optional)"
          placeholder="e.g. Capacity full, specialty unavailable"
          min={0}
          submit="Confirm Decline"
          submitVariant="outline"
          send={(reason) => referralMarketplaceApi.decline(declining.id, { reason })}
          ok="Referral declined"
          fail="Could not decline referral"
          buzz="success"
          refresh={refresh}
          onClose={endDeclining}
        />
      )}
      <NetworkReferralSheet
        visible={isReferring}
        facilityId={facilityId}
        onCreated={showSent}
        onClose={() => setReferring(false)}
      />
    </>
  );
}
