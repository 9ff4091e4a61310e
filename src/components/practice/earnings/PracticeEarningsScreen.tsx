import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { plural } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Freshness } from '@/ui/Freshness';
import { haptic } from '@/ui/haptic';
import { ListState } from '@/ui/lists/ListState';
import { RecordState } from '@/ui/lists/RecordState';
import { Screen } from '@/ui/screens/Screen';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';

import { WithPractice, type ActivePractice } from '../WithPractice';
import { loadEarnings, loadLedger, loadWithdrawals, naira, type PracticeEarnings } from './earnings';
import { LedgerCard, WithdrawalCard } from './MoneyCards';
import { PayoutSheet } from './PayoutSheet';

/** What the practice has earned, what of it has been paid out, and the way to ask for the rest. */
export const PracticeEarningsScreen = () => (
  <WithPractice
    title="Earnings"
    closed={{ emoji: '💳', description: 'Your practice wallet appears once your practice is active.' }}
  >
    {(practice) => <Earnings practice={practice} />}
  </WithPractice>
);

function Earnings({ practice }: { practice: ActivePractice }) {
  const { practiceId: id } = practice;
  const earnings = useCachedQuery(`pro.practice.earnings.${id}`, () => loadEarnings(id));
  const ledger = useCachedQuery(`pro.practice.ledger.${id}`, () => loadLedger(id));
  const payouts = useCachedQuery(`pro.practice.withdrawals.${id}`, () => loadWithdrawals(id));
  const refresh = () => Promise.all([earnings.refresh(), ledger.refresh(), payouts.refresh()]);
  const [tab, setTab] = useState<'ledger' | 'payouts'>('ledger');
  const [isAsking, setAsking] = useState(false);
  return (
    <Screen
      scroll
      gap="md"
      title="Earnings"
      subtitle={practice.name}
      back="/(tabs)"
      headerRight={<HeaderActions />}
      refreshing={earnings.isRefreshing}
      onRefresh={() => void refresh()}
    >
      <Freshness of={earnings} offline="You're offline — showing your last synced earnings" />
      <RecordState of={earnings} skeletons={4} whenStale="nothing" whenRefused="banner">
        {(held) => (
          <Columns>
            <Column>
              <Wallet earnings={held} onAsk={() => setAsking(true)} />
            </Column>
            <Column>
              <Stack>
                <SegmentedTabs
                  options={[
                    { value: 'ledger', label: 'Per consult', badge: ledger.data?.length },
                    { value: 'payouts', label: 'Payouts', badge: payouts.data?.length },
                  ]}
                  value={tab}
                  onChange={setTab}
                />
                {tab === 'ledger' ? (
                  <ListState of={ledger} isEmpty={!ledger.data?.length} skeletons={3} empty={NOTHING_SETTLED}>
                    {ledger.data?.map((entry, place) => (
                      <LedgerCard key={place} entry={entry} currency={held.currency} />
                    ))}
                  </ListState>
                ) : (
                  <ListState of={payouts} isEmpty={!payouts.data?.length} skeletons={3} empty={NO_PAYOUTS}>
                    {payouts.data?.map((payout, place) => (
                      <WithdrawalCard key={place} payout={payout} currency={held.currency} />
                    ))}
                  </ListState>
                )}
              </Stack>
            </Column>
            {isAsking && (
              <PayoutSheet
                practice={practice}
                earnings={held}
                payouts={payouts.data}
                refresh={refresh}
                onRequested={() => setTab('payouts')}
                onClose={() => setAsking(false)}
              />
            )}
          </Columns>
        )}
      </RecordState>
    </Screen>
  );
}

const NOTHING_SETTLED = {
  emoji: '🧾',
  title: 'Nothing settled yet',
  description: 'Each completed consultation lands here with the amount credited to you.',
};

const NO_PAYOUTS = {
  emoji: '🏦',
  title: 'No payouts yet',
  description: 'Payout requests and their status appear here.',
};

function Wallet({ earnings, onAsk }: { earnings: PracticeEarnings; onAsk: () => void }) {
  const { currency, balance, settled, settledConsultations, withdrawn, refunded, refundedConsultations } = earnings;
  return (
    <>
      <Card gap="sm">
        <Caption text="Practice wallet" />
        <Text variant="display">{naira(balance, currency)}</Text>
        <Caption text="Available to withdraw to your bank account." />
        <Button
          label="Request a payout"
          onPress={() => {
            haptic.select();
            onAsk();
          }}
        />
      </Card>
      <Tiles
        tiles={[
          {
            label: 'Settled',
            value: naira(settled, currency),
            hint: plural(settledConsultations, 'consultation'),
            tone: 'primary',
          },
          { label: 'Paid out', value: naira(withdrawn, currency), hint: 'Withdrawn to bank', tone: 'secondary' },
          { label: 'Consultations', value: settledConsultations, hint: 'Settled visits', tone: 'neutral' },
          {
            label: 'Refunded',
            value: naira(refunded, currency),
            hint: `${refundedConsultations} to patients`,
            tone: refunded > 0 ? 'warning' : 'neutral',
          },
        ]}
      />
    </>
  );
}
