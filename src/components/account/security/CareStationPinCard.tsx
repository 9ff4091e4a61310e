import { useState } from 'react';

import type { ProofOptions } from '@/components/auth/second-factor/ConfirmItsYouSheet';
import { StepUpSheet } from '@/components/auth/second-factor/StepUpSheet';
import { careStationApi } from '@/core/api/endpoints/careStations';
import { getErrorCode, getErrorMessage } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { onlyDigits } from '@/core/rules/typed';
import { labelOf } from '@/core/rules/words';
import { isReauthRequired } from '@/core/session/stepUp';
import { usePasskeyManager } from '@/core/session/usePasskeyManager';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Input } from '@/ui/fields/Input';
import { haptic } from '@/ui/haptic';
import { useAction } from '@/ui/sending/useAction';
import { useFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

/** The person's own PIN for stepping in at a shared care station. */
export function CareStationPinCard(proof: ProofOptions) {
  const status = useLoad('pin', async () => fieldsOf(await careStationApi.pinStatus()).hasPin === true, { on: 'open' });
  const [isSetNow, setSetNow] = useState(false);
  const hasPin = isSetNow || status.data;
  const [isOpen, setOpen] = useState(false);
  const { fields, set, reset } = useFields({ pin: '', again: '' });
  const [error, setError] = useState('');
  const manager = usePasskeyManager({ autoLoad: false });
  const { run, busy } = useAction();

  const clear = () => {
    reset();
    setError('');
  };
  const open = () => {
    clear();
    setOpen(true);
  };
  const saved = () => {
    setSetNow(true);
    setOpen(false);
    clear();
    haptic.success();
    toast.success('Care Station PIN saved');
  };
  // Whoever has closed the sheet meanwhile would believe that it was saved.
  const refuse = (text: string) => {
    setError(text);
    setOpen(true);
  };
  /** May run only once the person has confirmed: by then no button waits for it, and its refusal stands at the field. */
  const setPin = () =>
    careStationApi.setPin(fields.pin).catch((failure: unknown) => {
      if (!isReauthRequired(failure)) refuse(wordsOf(failure));
      throw failure;
    });
  const save = () =>
    run('save', () => manager.protect(setPin, saved), {
      check: () => (fields.pin.length < 6 ? SIX_TO_EIGHT : fields.pin !== fields.again && 'The two PINs do not match.'),
      word: wordsOf,
      say: refuse,
    });
  const bind = (name: 'pin' | 'again') => ({
    value: fields[name],
    onChangeText: (typed: string) => {
      set(name, onlyDigits(typed).slice(0, 8));
      setError('');
    },
  });

  // Whoever may not hold a PIN needs no card for one.
  if (status.accessError?.status === 403) return null;
  return (
    <Card gap="md">
      <CardHead title="Care Station PIN">
        {hasPin !== undefined && (
          <StatusBadge tone={hasPin ? 'success' : 'warning'} label={hasPin ? 'Set' : 'Not set'} dot={false} />
        )}
      </CardHead>
      <Caption text="Your own PIN for stepping in at a shared Care Station. Anything you do there is recorded under your name, so keep it private." />
      <Button label={hasPin ? 'Change PIN' : 'Set PIN'} variant="outline" onPress={open} />

      <Sheet
        visible={isOpen}
        onClose={() => setOpen(false)}
        title={hasPin ? 'Change Care Station PIN' : 'Set Care Station PIN'}
      >
        <Stack gap="base">
          <Text muted>Choose 6 to 8 digits. Avoid repeated digits and simple sequences.</Text>
          <Input {...PIN} label="New PIN" {...bind('pin')} />
          <Input {...PIN} label="Confirm PIN" error={error} {...bind('again')} />
          <Button label="Save PIN" size="lg" loading={busy()} onPress={save} />
          <Button label="Cancel" variant="ghost" onPress={() => setOpen(false)} />
        </Stack>
      </Sheet>
      <StepUpSheet manager={manager} {...proof} />
    </Card>
  );
}

const SIX_TO_EIGHT = 'Use 6 to 8 digits.';

const REFUSALS: Record<string, string> = {
  WEAK_PIN: 'That PIN is too easy to guess. Avoid repeated digits and simple sequences like 1234.',
  INVALID_PIN: SIX_TO_EIGHT,
};
const wordsOf = (failure: unknown) =>
  labelOf(REFUSALS, getErrorCode(failure), getErrorMessage(failure, 'Could not save your PIN. Please try again.'));

/** No password manager should offer to keep it, or to fill in the account's password. */
const PIN = { secureTextEntry: true, keyboardType: 'number-pad', autoComplete: 'off', returnKeyType: 'done' } as const;
