import { practiceOnboardingApi } from '@/core/api/endpoints/practiceSetup';
import { onlyDigits } from '@/core/rules/typed';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { useRecordFields } from '@/ui/sending/useRecordFields';

import { StepCard } from './StepCard';
import type { SavedStepProps } from './steps';

export function PayoutStep({ me, onSaved, refresh }: SavedStepProps) {
  const { bankCode: bank, accountNumberMasked } = me.onboarding.payout;
  const onFile = dots(bank && `bank ${bank}`, accountNumberMasked);
  const { fields, bind, reset } = useRecordFields({ bankCode: '', accountNumber: '' }, 'practice payout');
  const { run, busy } = useAction();

  const save = () => {
    const account = { ...fields, bankCode: fields.bankCode.trim() };
    void run('save', () => practiceOnboardingApi.savePayout(account).then(reset), {
      check: () =>
        account.bankCode
          ? !/^\d{6,20}$/.test(account.accountNumber) && 'Enter a valid account number'
          : 'Enter your bank code',
      fail: 'We could not save that account',
      then: onSaved,
      refresh,
    });
  };

  return (
    <StepCard
      title="Where your fees are paid"
      description="The account your consultation fees are paid into. Only the last four digits are ever shown back to you."
    >
      <Caption text={onFile && `On file: ${onFile}`} />
      <Input label="Bank code" helperText="Your bank's NIBSS code." keyboardType="number-pad" {...bind('bankCode')} />
      <Input label="Account number" keyboardType="number-pad" {...bind('accountNumber', onlyDigits)} />
      <Button label="Save account" loading={busy()} onPress={save} />
    </StepCard>
  );
}
