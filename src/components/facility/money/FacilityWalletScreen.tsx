import { router } from 'expo-router';
import { useState } from 'react';

import { ChosenFacilityBanner } from '@/components/shell/facility-choice/FinanceFacilityChooser';
import { useLoadParts } from '@/core/data/useLoad';
import { naira } from '@/core/rules/money';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Field } from '@/ui/fields/Field';
import { haptic } from '@/ui/haptic';
import { RecordState } from '@/ui/lists/RecordState';
import { FailedPart } from '@/ui/readNotices';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { Ledger } from './Ledger';
import { MoneyScope, type MoneyProps } from './MoneyScope';
import { TopUpSheet } from './TopUpSheet';
import { formatWalletAmount, loadActivity, loadWallet } from './wallet';

export const FacilityWalletScreen = () => (
  <MoneyScope title="Facility wallet" subtitle="Earnings, top-ups and payouts" body={Wallet} />
);

function Wallet({ facilityId, caps, choice, frame }: MoneyProps) {
  const read = useLoadParts(
    facilityId,
    { wallet: () => loadWallet(facilityId) },
    { activity: () => loadActivity(facilityId) },
    { fail: 'Could not load the facility wallet' },
  );
  const [isFunding, setFunding] = useState(false);
  const fund = () => {
    haptic.select();
    setFunding(true);
  };
  return (
    <Screen scroll {...frame}>
      <ChosenFacilityBanner choice={choice} />
      <RecordState of={read} skeletons={3}>
        {({ wallet, activity, failed }) => (
          <Columns>
            <Column>
              <Card gap="md">
                <Stack gap="xs">
                  <Text variant="label" muted>
                    Facility balance
                  </Text>
                  <Text variant="display">{formatWalletAmount(wallet.balance, wallet.currency)}</Text>
                </Stack>
                <Row equal={100}>
                  <Field label="Credited" value={naira(wallet.totalCredits)} tone="success" />
                  <Field label="Debited" value={naira(wallet.totalDebits)} tone="danger" />
                </Row>
              </Card>
              <Stack>
                {caps.fund && <Button label="Fund wallet" onPress={fund} />}
                {(caps.requestWithdrawal || caps.readWithdrawals) && (
                  <Button
                    label={caps.requestWithdrawal ? 'Withdraw earnings' : 'Payout history'}
                    variant="outline"
                    onPress={() => router.push('/facility/withdraw')}
                  />
                )}
                {caps.bankAccounts && (
                  <Button
                    label="Bank accounts"
                    variant="outline"
                    onPress={() => router.push('/facility/bank-accounts')}
                  />
                )}
                {caps.readWallet && (
                  <Button
                    label="Credit book (AR)"
                    variant="outline"
                    onPress={() => router.push('/facility/credit-book')}
                  />
                )}
              </Stack>
            </Column>
            <Ledger
              title="Recent activity"
              failure={
                failed.activity && (
                  <FailedPart
                    title="Could not load wallet activity"
                    note={`${failed.activity.message} The list below may be out of date.`}
                    onRetry={read.refresh}
                  />
                )
              }
              empty={{
                emoji: '🧾',
                title: 'No wallet activity yet',
                description: 'Settlements, top-ups and payouts will show here.',
              }}
              lines={activity?.map(({ isCredit, amount, ...line }) => ({
                ...line,
                right: (
                  <Text variant="label" tone={isCredit ? 'success' : undefined}>
                    {(isCredit ? '+' : '-') + naira(amount)}
                  </Text>
                ),
              }))}
            />
          </Columns>
        )}
      </RecordState>
      <TopUpSheet
        visible={isFunding}
        facilityId={facilityId}
        refresh={read.refresh}
        onClose={() => setFunding(false)}
      />
    </Screen>
  );
}
