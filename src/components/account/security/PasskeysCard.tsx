import { useState } from 'react';
import { View } from 'react-native';

import type { PasskeyManager } from '@/components/auth/second-factor/StepUpSheet';
import { formatDate } from '@/core/rules/time';
import type { PasskeyRecord } from '@/core/session/usePasskeyManager';
import { Row } from '@/ui/Row';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { FormSheet } from '@/ui/FormSheet';
import { haptic } from '@/ui/haptic';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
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
  if (loading && !passkeys.length) return <Text variant="caption">Loading your passkeys…</Text>;
  if (error) {
    return (
      <>
        <Text tone="danger">{error}</Text>
        <Button label="Retry" size="sm" variant="outline" fullWidth={false} onPress={refresh} />
      </>
    );
  }
  if (!passkeys.length) return <Text variant="caption">You haven&apos;t added a passkey yet.</Text>;
  return passkeys.map((passkey) => <Passkey key={passkey.id} passkey={passkey} manager={manager} />);
}

function Passkey({ passkey, manager }: { passkey: PasskeyRecord; manager: PasskeyManager }) {
  const { id, nickname, provider, status, createdAt, lastUsedAt } = passkey;
  const { color, radii } = useTheme();
  const [open, setOpen] = useState<'rename' | 'remove'>();
  const close = () => setOpen(undefined);

  const isBlocked = status === 'suspect';
  const facts = [
    provider,
    createdAt && `Added ${formatDate(createdAt)}`,
    lastUsedAt ? `Last used ${formatDate(lastUsedAt)}` : 'Not used yet',
  ];
  return (
    <View style={{ gap: 8, padding: 14, borderWidth: 1, borderColor: color.border, borderRadius: radii.md }}>
      <Row>
        <Text variant="bodyMedium" numberOfLines={1} style={{ flexShrink: 1 }}>
          {nickname ?? provider}
        </Text>
        {isBlocked && <StatusBadge tone="danger" label="Blocked" dot={false} />}
      </Row>
      <Caption text={facts.filter(Boolean).join(' · ')} />
      {isBlocked && (
        <Caption tone="danger" text="This passkey was blocked after an unusual sign-in. Remove it and add a new one." />
      )}
      <Row align="stretch">
        <Button label="Rename" size="sm" variant="outline" fullWidth={false} onPress={() => setOpen('rename')} />
        <Button
          label="Remove"
          size="sm"
          variant="ghost"
          fullWidth={false}
          textStyle={{ color: color.danger }}
          onPress={() => setOpen('remove')}
        />
      </Row>

      <FormSheet
        visible={open === 'rename'}
        onClose={close}
        title="Rename passkey"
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
    </View>
  );
}

function removed(): void {
  haptic.success();
  toast.success('Passkey removed');
}
