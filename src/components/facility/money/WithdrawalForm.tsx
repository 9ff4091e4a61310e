import { router } from 'expo-router';
import { useState } from 'react';

import { facilityWithdrawalApi } from '@/core/api/endpoints/facilityWallet';
import { naira } from '@/core/rules/money';
import { NOT_WHOLE_NAIRA, onlyDigits, readNaira, UNREADABLE, valueOf } from '@/core/rules/typed';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { RadioRows } from '@/ui/fields/RadioRows';
import { haptic } from '@/ui/haptic';
import { Notice } from '@/ui/Notice';
import { useAction } from '@/ui/sending/useAction';
import { useAmount } from '@/ui/sending/useAmount';
import { useAttempt } from '@/ui/sending/useAttempt';
import { timesIn } from '@/ui/sending/useDraft';
import { useKept } from '@/ui/sending/useKept';
import { Text } from '@/ui/Text';

import { mayBeRecorded } from './mayBeRecorded';
import { bankCodeOf, type FacilityBankAccount } from './wallet';

const OTHER = 'other bank details';
const NOBODY = { into: '', bankCode: '', accountNumber: '', accountName: '' };

interface WithdrawalFormProps {
  facilityId: string;
  accounts: FacilityBankAccount[];
  accountsError?: Error;
  minimum: number;
  /** The payouts so far; none while they can't be read. */
  history?: { id: string; payee: string }[];
  refresh: () => unknown;
}

export function WithdrawalForm(props: WithdrawalFormProps) {
  const { facilityId, accounts, accountsError, minimum, history, refresh } = props;
  const typedAmount = useAmount(
    `withdrawal ${facilityId}`,
    history?.map(({ id }) => id),
  );
  const [payInto, setPayInto] = useState('');
  const subject = `payee ${facilityId}`;
  const [fields, setFields] = useKept(subject, NOBODY);
  const paid = history?.map(({ payee }) => payee);
  const timesPaid = ({ into, accountName }: typeof NOBODY) => (into ? timesIn(paid, accountName) : undefined);
  // Whoever has been paid, with or without an answer, is not whom the next payout is for. Who was typed since then is.
  const forget = (sent: typeof NOBODY) => setFields((now) => (now.accountNumber === sent.accountNumber ? NOBODY : now));
  const { send } = useAttempt(subject, timesPaid, forget);
  const { run, busy } = useAction();
  const { into, bankCode, accountNumber } = fields;
  const typed = readNaira(typedAmount.value);
  const amount = valueOf(typed) ?? 0;
  const accountName = fields.accountName.trim();
  const usual = accounts.find(({ isDefault }) => isDefault) ?? accounts[0];
  // Other details are for one payout, but wait for it where the screen was left.
  const saved = into ? undefined : (accounts.find(({ id }) => id === payInto) ?? usual);

  // The account on show stays chosen, whichever one a later load calls the default.
  if (saved && saved.id !== payInto) setPayInto(saved.id);

  // Typing chooses the typed account: no reload may send the money to a saved one instead.
  const typeDetail = (name: 'bankCode' | 'accountNumber' | 'accountName', typed: string) =>
    setFields((now) => ({ ...now, [name]: typed, into: OTHER }));
  const payee = saved ? { bankAccountId: saved.id } : { bankCode, accountNumber, accountName };
  const ask = () => facilityWithdrawalApi.request({ facilityId, amount, ...payee });
  const pay = async () => {
    await send(fields, () => typedAmount.send(ask));
    forget(fields);
  };
  const request = () =>
    run('request', pay, {
      check: () => {
        if (typed === UNREADABLE) return NOT_WHOLE_NAIRA;
        if (amount < minimum) return `Minimum withdrawal is ${naira(minimum)}`;
        return (
          !saved &&
          !(bankCode && accountNumber && accountName) &&
          'Enter the bank code, account number and account name'
        );
      },
      ok: 'Withdrawal requested — it goes to an approver next',
      ...mayBeRecorded('the payout history', 'Could not request the withdrawal'),
      buzz: 'success',
      refresh,
    });
  const choose = (id: string) => {
    haptic.select();
    setFields((now) => ({ ...now, into: id === OTHER ? OTHER : '' }));
    setPayInto(id);
  };

  return (
    <Card gap="md">
      <Input label="Amount (₦)" keyboardType="number-pad" editable={!busy()} {...typedAmount.bind} />
      {!accounts.length && <Text variant="label">Pay into</Text>}
      {accountsError ? (
        <Notice
          tone="danger"
          text={`${accountsError.message} You can still type the bank details below, or try again.`}
          button={{ label: 'Retry', onPress: refresh }}
        />
      ) : accounts.length ? (
        <RadioRows
          label="Pay into"
          options={[
            ...accounts.map((account) => ({
              value: account.id,
              label: account.accountName,
              hint: dots(account.caption, account.isDefault && 'default'),
            })),
            { value: OTHER, label: 'Use other bank details' },
          ]}
          value={saved?.id ?? OTHER}
          onChange={choose}
        />
      ) : (
        <>
          <Caption text="No saved accounts yet. Saving one keeps the payout name exactly as the bank has it." />
          <Button label="Add a bank account" variant="outline" onPress={() => router.push('/facility/bank-accounts')} />
        </>
      )}
      {!saved && (
        <>
          <Input
            label="Bank code (e.g. 044)"
            editable={!busy()}
            value={bankCode}
            onChangeText={(typed) => typeDetail('bankCode', bankCodeOf(typed))}
          />
          <Input
            label="Account number"
            keyboardType="number-pad"
            editable={!busy()}
            value={accountNumber}
            onChangeText={(typed) => typeDetail('accountNumber', onlyDigits(typed))}
          />
          <Input
            label="Account name"
            editable={!busy()}
            value={fields.accountName}
            onChangeText={(typed) => typeDetail('accountName', typed)}
          />
        </>
      )}
      <Button label="Request withdrawal" size="lg" loading={busy()} onPress={request} />
    </Card>
  );
}
