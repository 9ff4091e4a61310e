import { useState } from 'react';

import type { PasskeyManager } from '@/components/auth/second-factor/StepUpSheet';
import { formatDate } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import type { PasskeyRecord } from '@/core/session/usePasskeyManager';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { haptic } from '@/ui/haptic';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { AddPasskey, PASSKEY_NAME } from './AddPasskey';

interface PasskeysCardProps {
  manager: PasskeyManager;
  /** Passkeys can be made on this device for this account. */
  supported: boolean;
  onRecoveryCodes: (codes: string[]) => void;
}

/** Where Android keeps them. */
const STORE = 'Google Password Manager';

/** The account's passkeys: a list of them, a new one, another name, one less. */
export function PasskeysCard({ manager, supported, onRecoveryCodes }: PasskeysCardProps) {
  return (
    <Card title="Passkeys" gap="md">
      <Text muted>
        Sign in with your fingerprint, face or screen lock instead of your password. Your passkey is saved in {STORE}{' '}
        and can sync to your other devices.
      </Text>
      <PasskeyList manager={manager} />
      {supported ? (
        <AddPasskey manager={manager} onRecoveryCodes={onRecoveryCodes} />
      ) : (
        <Caption text="Passkeys can't be created on this device." />
      )}
    </Card>
  );
}

function PasskeyList({ manager }: { manager: PasskeyManager }) {
  const { passkeys, loading, error, refresh } = manager;
  if (loading && !passkeys.length) return <Caption text="Loading your passkeys…" />;
  if (error) return <Notice tone="danger" text={error} button={{ label: 'Retry', onPress: refresh }} />;
  if (!passkeys.length) return <Caption text="You haven't added a passkey yet." />;
  return passkeys.map((passkey) => <Passkey key={passkey.id} passkey={passkey} manager={manager} />);
}

function Passkey({ passkey, manager }: { passkey: PasskeyRecord; manager: PasskeyManager }) {
  const { id, nickname, provider, status, createdAt, lastUsedAt } = passkey;
  const [open, setOpen] = useState<'rename' | 'remove'>();
  const close = () => setOpen(undefined);

  const isBlocked = status === 'suspect';
  const facts = [
    provider,
    !!createdAt && `Added ${formatDate(createdAt)}`,
    lastUsedAt ? `Last used ${formatDate(lastUsedAt)}` : 'Not used yet',
  ];
  return (
    <Card elevation="none" gap="sm">
      <CardHead title={nickname ?? provider ?? 'Passkey'} titleLines={2} caption={dots(...facts)}>
        {isBlocked && <StatusBadge tone="danger" label="Blocked" dot={false} />}
      </CardHead>
      {isBlocked && (
        <Caption tone="danger" text="This passkey was blocked after an unusual sign-in. Remove it and add a new one." />
      )}
      <SmallButtons
        buttons={[
          { label: 'Rename', variant: 'outline', onPress: () => setOpen('rename') },
          { label: 'Remove', variant: 'dangerGhost', onPress: () => setOpen('remove') },
        ]}
      />

      <FormSheet
        visible={open === 'rename'}
        onClose={close}
        title="Rename passkey"
        thing={`name of passkey ${id}`}
        fields={[{ name: 'name', ...PASSKEY_NAME }]}
        initial={{ name: nickname }}
        check={({ name }) => !name.trim() && 'Enter a name for this passkey'}
        submit="Save"
        // Told here, since it may run only after the person has proved who they are.
        send={({ name }) => manager.rename(id, name, () => toast.success('Passkey renamed'))}
        fail="Could not rename this passkey"
      />
      <FormSheet
        visible={open === 'remove'}
        onClose={close}
        title="Remove this passkey?"
        intro={`Quenmara will stop accepting “${nickname ?? provider ?? 'this passkey'}”. It stays saved in ${STORE} until you delete it there.`}
        fields={[]}
        submit="Remove passkey"
        submitVariant="danger"
        cancel="Keep it"
        send={() => manager.remove(id, removed)}
        fail="Could not remove this passkey"
        otherwise={haptic.error}
      />
    </Card>
  );
}

function removed(): void {
  haptic.success();
  toast.success('Passkey removed');
}
