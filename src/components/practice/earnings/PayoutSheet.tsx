import { practiceApi } from '@/core/api/endpoints/practice';
import { useNetworkState } from '@/core/data/useNetworkState';
import { NOT_WHOLE_NAIRA, onlyDigits, readNaira, UNREADABLE, valueOf } from '@/core/rules/typed';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Chip } from '@/ui/Chip';
import { Field } from '@/ui/Field';
import { Input } from '@/ui/Input';
import { Row } from '@/ui/Row';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/useAction';
import { useFields } from '@/ui/useFields';

import type { ActivePractice } from '../WithPractice';
import { naira, type PracticeEarnings } from './earnings';

interface PayoutSheetProps {
  visible: boolean;
  practice: ActivePractice;
  earnings: PracticeEarnings;
  refresh: () => unknown;
  onRequested: () => void;
  onClose: () => void;
}

/** Asks for money to be paid to the practice's confirmed account. Whether the wallet holds that much, the server decides. */
export function PayoutSheet({ visible, practice, earnings, refresh, onRequested, onClose }: PayoutSheetProps) {
  const { practiceId: facilityId, payout } = practice;
  const { accountName = '', bankCode = '', accountNumberMasked = '' } = payout ?? {};
  const { balance, currency } = earnings;
  const { online } = useNetworkState();
  const { fields, bind, set, reset } = useFields({ amount: '', accountNumber: '' });
  const { run, busy } = useAction();
  const isLocked = busy();
  const lastFour = onlyDigits(accountNumberMasked).slice(-4);

  const request = () => {
    const { accountNumber } = fields;
    const typed = readNaira(fields.amount);
    const amount = valueOf(typed) ?? 0;
    const check = () => {
      if (!online) return 'You are offline. Reconnect to request a payout — nothing has been submitted.';
      if (!payout) return 'Add your payout account before requesting a withdrawal.';
      if (typed === UNREADABLE) return NOT_WHOLE_NAIRA;
      if (!amount) return 'Enter the amount you want to withdraw.';
      if (accountNumber.length < 10) return 'Type your account number in full to confirm it.';
      return (
        !accountNumber.endsWith(lastFour) &&
        `That account number does not end in ${lastFour}. Payouts only go to your confirmed account.`
      );
    };
    void run(
      'payout',
      () => practiceApi.requestWithdrawal({ facilityId, amount, bankCode, accountName, accountNumber }),
      {
        check,
        ok: 'Payout requested — you will be notified when it is processed.',
        fail: 'Could not request that payout',
        buzz: 'success',
        refresh,
        then: () => {
          reset();
          onRequested();
          onClose();
        },
      },
    );
  };

  return (
    <Sheet visible={visible} onClose={onClose} title="Request a payout" locked={isLocked}>
      {payout ? (
        <Stack>
          <Stack gap="xs">
            <Field label="Paid to" value={accountName} />
            <Caption text={dots(accountNumberMasked, bankCode && `bank ${bankCode}`)} />
          </Stack>
          <Input label={`Amount (${currency})`} keyboardType="number-pad" {...bind('amount')} />
          <Row>
            <Chip
              label={`All (${naira(balance, currency)})`}
              onPress={() => set('amount', String(Math.floor(balance)))}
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
            value={fields.accountNumber}
            onChangeText={(typed) => set('accountNumber', onlyDigits(typed))}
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
