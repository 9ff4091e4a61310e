import { useState } from 'react';

import { recoveryCodesOf } from '@/components/auth/second-factor/recoveryCodesOf';
import type { PasskeyManager } from '@/components/auth/second-factor/StepUpSheet';
import { DEFAULT_PASSKEY_NAME } from '@/components/auth/second-factor/useMfaSetup';
import { describePasskeyError } from '@/core/session/passkeys';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/fields/Input';
import { haptic } from '@/ui/haptic';
import { useAction } from '@/ui/sending/useAction';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

interface AddPasskeyProps {
  manager: PasskeyManager;
  onRecoveryCodes: (codes: string[]) => void;
}

/** Makes a passkey on this device. */
export function AddPasskey({ manager, onRecoveryCodes }: AddPasskeyProps) {
  const [isOpen, setOpen] = useState(false);
  const [name, setName] = useState('');
  const { run, busy } = useAction();
  // The answer may bring recovery codes, which come once: whoever has gone on would never see them.
  const isLocked = busy();

  const open = () => {
    haptic.select();
    if (!name) setName(DEFAULT_PASSKEY_NAME);
    setOpen(true);
  };
  const added = (answer: unknown) => {
    haptic.success();
    const codes = recoveryCodesOf(answer);
    if (codes.length) onRecoveryCodes(codes);
    else toast.success('Passkey added');
  };
  const create = () =>
    run('add', () => manager.add(name.trim() || DEFAULT_PASSKEY_NAME, added), {
      word: describePasskeyError,
      otherwise: haptic.error,
      then: (outcome) => {
        setOpen(false);
        if (outcome === 'done') setName('');
      },
    });

  return (
    <>
      <Button
        label="Add a passkey"
        size="lg"
        variant={manager.passkeys.length ? 'outline' : 'primary'}
        loading={manager.isAdding}
        onPress={open}
      />
      <Sheet visible={isOpen} onClose={() => setOpen(false)} title="Add a passkey" locked={isLocked}>
        <Stack gap="base">
          <Text muted>
            Give it a name you&apos;ll recognise, then confirm with your fingerprint, face or screen lock.
          </Text>
          <Input {...PASSKEY_NAME} value={name} onChangeText={setName} />
          <Button label="Create passkey" size="lg" loading={busy()} onPress={create} />
          <Button label="Cancel" variant="ghost" disabled={isLocked} onPress={() => setOpen(false)} />
        </Stack>
      </Sheet>
    </>
  );
}

export const PASSKEY_NAME = {
  label: 'Passkey name',
  maxLength: 60,
  autoCapitalize: 'words',
  returnKeyType: 'done',
} as const;
