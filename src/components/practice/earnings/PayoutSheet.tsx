import { useState } from 'react';

import { mayBeRecorded } from '@/components/facility/money/mayBeRecorded';
import { practiceApi } from '@/core/api/endpoints/practice';
import { useNetworkState } from '@/core/data/useNetworkState';
import { NOT_WHOLE_NAIRA, onlyDigits, readNaira, UNREADABLE, valueOf } from '@/core/rules/typed';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Chip } from '@/ui/Chip';
import { Field } from '@/ui/fields/Field';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useAmount } from '@/ui/sending/useAmount';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { ActivePractice } from '../WithPractice';
import { naira, type PracticeEarnings, type PracticeWithdrawal } from './earnings';

/** As the practice's setup takes it. */
const SHORTEST_ACCOUNT = 6;

interface PayoutSheetProps {
  practice: ActivePractice;
  earnings: PracticeEarnings;
  /** Those asked for so far, when they could be read. */
  payouts?: PracticeWithdrawal[];
  refresh: () => unknown;
  onRequested: () => void;
  onClose: () => void;
}

/** Asks for money to be paid to the practice's confirmed account. Whether the wallet holds that much, the server decides. */
export function PayoutSheet(props: PayoutSheetProps) {
  const { practice, earnings, payouts, refresh, onRequested, onClose } = props;
  const { practiceId: facilityId, payout } = practice;
  const { accountName = '', bankCode = '', accountNumberMasked = '' } = payout ?? {};
  const { balance, currency } = earnings;
  const { online } = useNetworkState();
  const typedAmount = useAmount(
    `payout ${facilityId}`,
    payouts?.map(({ createdAt }) => createdAt),
  );
  const [accountNumber, setAccountNumber] = useState('');
  const { run, busy } = useAction({ thing: `payout ${facilityId}` });
  const isLocked = busy();
  const lastFour = onlyDigits(accountNumberMasked).slice(-4);

  const request = () => {
    const typed = readNaira(typedAmount.value);
    const amount = valueOf(typed) ?? 0;
    const check = () => {
      if (!payout) return 'Add your payout account before requesting a withdrawal.';
      if (typed === UNREADABLE) return NOT_WHOLE_NAIRA;
      if (!amount) return 'Enter the amount you want to withdraw.';
      if (accountNumber.length < SHORTEST_ACCOUNT) return 'Type your account number in full to confirm it.';
      return (
        !accountNumber.endsWith(lastFour) &&
        `That account number does not end in ${lastFour}. Payouts only go to your confirmed account.`
      );
    };
    void run(
      'payout',
      () =>
        typedAmount.send(() =>
          practiceApi.requestWithdrawal({ facilityId, amount, bankCode, accountName, accountNumber }),
        ),
      {
        check,
        offline: 'You are offline. Reconnect to request a payout — nothing has been submitted.',
        ok: 'Payout requested — you will be notified when it is processed.',
        ...mayBeRecorded('your payouts', 'Could not request that payout'),
        buzz: 'success',
        refresh,
        then: () => {
          onRequested();
          onClose();
        },
      },
    );
  };

  return (
    <Sheet visible onClose={onClose} title="Request a payout" locked={isLocked}>
      {payout ? (
        <Stack>
          <Stack gap="xs">
            <Field label="Paid to" value={accountName} />
            <Caption text={dots(accountNumberMasked, bankCode && `bank ${bankCode}`)} />
          </Stack>
          <Input label={`Amount (${currency})`} keyboardType="number-pad" {...typedAmount.bind} />
          <Row>
            <Chip
              label={`All (${naira(balance, currency)})`}
              onPress={() => typedAmount.set(String(Math.floor(balance)))}
            />
          </Row>
          <Input
            label="Confirm your account number"
            keyboardType="number-pad"
            helperText={
              lastFour
                ? `The app only ever shows the last 4 digits (${lastFour}), so type the number in full to confirm it.`
                : 'Type your account number in full to confirm it.'
            }
            value={accountNumber}
            onChangeText={(typed) => setAccountNumber(onlyDigits(typed))}
          />
          <Button label="Request payout" loading={busy()} onPress={request} />
          <Caption text="Quenmara reviews the request and pays out to this account. You will be told if anything is wrong with it." />
          <Caption text={!online && 'You are offline — requesting a payout needs a connection.'} tone="warning" />
        </Stack>
      ) : (
        <Stack>
          <Text>No payout account is on file for your practice yet.</Text>
          <Caption text="Quenmara confirms the account holder name with your bank before it can pay out, so the account is added during practice setup on the web." />
          <Button label="Close" variant="outline" onPress={onClose} />
        </Stack>
      )}
    </Sheet>
  );
}
