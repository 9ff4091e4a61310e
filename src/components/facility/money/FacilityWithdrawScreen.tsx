import { ChosenFacilityBanner } from '@/components/shell/facility-choice/FinanceFacilityChooser';
import { useLoadParts } from '@/core/data/useLoad';
import { naira } from '@/core/rules/money';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { RecordState } from '@/ui/lists/RecordState';
import { FailedPart } from '@/ui/readNotices';
import { Screen } from '@/ui/screens/Screen';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { Ledger } from './Ledger';
import { MoneyScope, useFinanceCaps, type MoneyProps } from './MoneyScope';
import {
  DEFAULT_WITHDRAWAL_MINIMUM,
  loadBankAccounts,
  loadWallet,
  loadWithdrawalMinimum,
  loadWithdrawals,
} from './wallet';
import { WithdrawalForm } from './WithdrawalForm';

export function FacilityWithdrawScreen() {
  const { requestWithdrawal } = useFinanceCaps();
  return (
    <MoneyScope
      title={requestWithdrawal ? 'Withdraw earnings' : 'Payout history'}
      subtitle={requestWithdrawal ? 'Facility payout request' : 'Facility payouts (read-only)'}
      fallback="/facility/wallet"
      body={Payouts}
    />
  );
}

function Payouts({ facilityId, caps, choice, frame }: MoneyProps) {
  const read = useLoadParts(
    facilityId,
    { wallet: () => loadWallet(facilityId) },
    {
      accounts: async () => (caps.bankAccounts ? loadBankAccounts(facilityId) : []),
      history: () => loadWithdrawals(facilityId),
      minimum: loadWithdrawalMinimum,
    },
    { fail: 'Could not load payout details' },
  );
  return (
    <Screen scroll {...frame}>
      <ChosenFacilityBanner choice={choice} />
      <RecordState of={{ ...read, accessError: read.data ? null : read.accessError }} skeletons={2}>
        {({ wallet, accounts = [], history, minimum, failed }) => (
          <Columns>
            <Column>
              <Card gap="xs">
                <Text variant="label" muted>
                  Available to withdraw
                </Text>
                <Text variant="display">{naira(wallet.balance)}</Text>
                <Caption
                  text={
                    minimum === undefined
                      ? 'Minimum withdrawal is confirmed when this page loads.'
                      : `Minimum withdrawal: ${naira(minimum)}`
                  }
                />
              </Card>
              {caps.requestWithdrawal && (
                <WithdrawalForm
                  facilityId={facilityId}
                  accounts={failed.accounts ? [] : accounts}
                  accountsError={failed.accounts}
                  minimum={minimum ?? DEFAULT_WITHDRAWAL_MINIMUM}
                  history={history}
                  refresh={read.refresh}
                />
              )}
            </Column>
            <Ledger
              title="Payout history"
              failure={
                failed.history && (
                  <FailedPart
                    title="Could not load payout history"
                    note={`${failed.history.message} This list may not be empty.`}
                    onRetry={read.refresh}
                  />
                )
              }
              empty={{
                emoji: '💸',
                title: 'No withdrawals yet',
                description: 'Requests you make will appear here with their approval state.',
              }}
              lines={history?.map(({ status, ...line }) => ({
                ...line,
                right: !!status && <StatusBadge status={status} />,
              }))}
            />
          </Columns>
        )}
      </RecordState>
    </Screen>
  );
}
