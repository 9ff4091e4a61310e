import { useState } from 'react';

import { ChosenFacilityBanner } from '@/components/shell/facility-choice/FinanceFacilityChooser';
import { facilityWalletApi } from '@/core/api/endpoints/facilityWallet';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { wordOf } from '@/core/rules/answers';
import { onlyDigits } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { EmptyState } from '@/ui/EmptyState';
import { haptic } from '@/ui/haptic';
import { ListScreen } from '@/ui/lists/ListScreen';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Marks } from '@/ui/Marks';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { MoneyScope, useFinanceCaps, type MoneyProps } from './MoneyScope';
import { bankCodeOf, loadBankAccounts } from './wallet';

export function FacilityBankAccountsScreen() {
  const caps = useFinanceCaps();
  return (
    <MoneyScope
      title="Bank accounts"
      subtitle="Where withdrawals are paid"
      fallback="/facility/wallet"
      refusal={
        !caps.bankAccounts && (
          <EmptyState
            emoji="🏦"
            title="Bank accounts are managed by facility administrators"
            description="Your role can view the facility wallet and payout history, but not bank accounts."
          />
        )
      }
      body={BankAccounts}
    />
  );
}

function BankAccounts({ facilityId, choice, frame }: MoneyProps) {
  const accounts = useLoad(facilityId, () => loadBankAccounts(facilityId), { fail: 'Could not load bank accounts' });
  const [isAdding, setAdding] = useState(false);
  const { run, busy } = useAction();
  const { refresh } = accounts;
  /** Another that was added meanwhile says nothing about this one. */
  const countNumber = ({ accountNumber }: { accountNumber: string }) =>
    accounts.data?.filter(({ caption }) => caption.endsWith(accountNumber.slice(-4))).length;

  const add = () => {
    haptic.select();
    setAdding(true);
  };
  const remove = (id: string) =>
    run(id, () => facilityWalletApi.removeBankAccount(facilityId, id), {
      ok: 'Bank account removed',
      fail: 'Could not remove this account',
      refresh,
    });

  return (
    <>
      <ListScreen
        {...frame}
        footer={<Button label="Add a bank account" onPress={add} />}
        ListHeaderComponent={<ChosenFacilityBanner choice={choice} />}
        data={accounts.data ?? []}
        state={{
          of: accounts,
          skeletons: 2,
          whenStale: accounts.data?.length ? 'nothing' : 'replace',
          empty: {
            emoji: '🏦',
            title: 'No accounts saved',
            description:
              'Add an account once and every withdrawal can reuse it — no retyping, no mistyped payout name.',
          },
        }}
        renderItem={({ item }) => (
          <Card gap="sm">
            <CardHead title={item.accountName} caption={item.caption} />
            <Row between wrap>
              <Marks
                marks={[
                  [item.verified && 'Verified', 'success'],
                  [item.isDefault && 'Default', 'info'],
                ]}
              />
              <SmallButtons
                buttons={[
                  {
                    label: 'Remove',
                    accessibilityLabel: `Remove ${item.caption}`,
                    variant: 'dangerGhost',
                    loading: busy(item.id),
                    onPress: () => remove(item.id),
                  },
                ]}
              />
            </Row>
          </Card>
        )}
      />
      <FormSheet
        visible={isAdding}
        draft={`bank account ${facilityId}`}
        seen={countNumber}
        title="Add a bank account"
        intro="We read the account name back from the bank. You cannot set it yourself."
        fields={[
          { name: 'bankCode', label: 'Bank code (e.g. 044)', filter: bankCodeOf },
          { name: 'accountNumber', label: 'Account number', keyboardType: 'number-pad', filter: onlyDigits },
          { name: 'bankName', label: 'Bank name (optional)' },
          { name: 'isDefault', label: 'Make this the default payout account', isBox: true },
        ]}
        check={({ bankCode, accountNumber }) =>
          !(bankCode && accountNumber) && 'Bank code and account number are required'
        }
        submit="Save account"
        send={({ bankName, isDefault, ...account }) =>
          facilityWalletApi.addBankAccount(facilityId, {
            ...account,
            bankName: bankName.trim() || undefined,
            isDefault: !!isDefault,
          })
        }
        ok={(answer) => {
          const name = wordOf(fieldsOf(answer).accountName);
          return name ? `The bank confirmed this account as ${name}` : 'Bank account saved';
        }}
        fail="Could not save this account"
        buzz="success"
        refresh={refresh}
        onClose={() => setAdding(false)}
      />
    </>
  );
}
