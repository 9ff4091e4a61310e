/*
 * Shows the sign-in settings and lets them be changed, from two sources: the second-step status
 * that the server reports and the passkey list of one passkey manager. That manager is handed to
 * both the passkey card and the step-up sheet, so both work on the same state. A change in the
 * number of passkeys reloads the status. Recovery codes handed up by the passkey card are kept
 * here, which opens a sheet over the screen; confirming them empties the list again, and that
 * closes the sheet.
 */
import { router } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';

import { RecoveryCodes } from '@/components/auth/second-factor/RecoveryCodes';
import { StepUpSheet } from '@/components/auth/second-factor/StepUpSheet';
import { useLoad } from '@/core/data/useLoad';
import { authStore } from '@/core/session/authStore';
import { loadMfaStatus, type MfaStatus } from '@/core/session/mfaStatus';
import { usePasskey } from '@/core/session/usePasskey';
import { usePasskeyManager } from '@/core/session/usePasskeyManager';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { haptic } from '@/ui/haptic';
import { Notice } from '@/ui/Notice';
import { Screen } from '@/ui/screens/Screen';
import { useLeaveBlock } from '@/ui/screens/useLeaveBlock';
import { Sheet } from '@/ui/sheets/Sheet';
import { Skeleton } from '@/ui/Skeleton';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { CareStationPinCard } from './CareStationPinCard';
import { PasskeysCard } from './PasskeysCard';

/** How the person signs in, and every change to it. */
export function ProSecurityScreen() {
  const manager = usePasskeyManager();
  const { passkeys } = manager;
  const { supported, staffMfa } = usePasskey();
  const {
    data: status,
    loading,
    isRefreshing,
    error,
    reload,
  } = useLoad('status', loadMfaStatus, {
    fail: 'Could not load your security settings.',
  });
  const [newCodes, setNewCodes] = useState<string[]>([]);
  // Recovery codes may be on their way, which come once.
  useLeaveBlock(manager.isAdding);

  // A passkey more or less changes what the server says of the second step.
  const listChanged = useEffectEvent(reload);
  // Runs once the list has loaded and again whenever its length changes; while the manager loads,
  // nothing is asked. Since `listChanged` is an effect event, a new `reload` function from a later
  // render does not set off another request.
  useEffect(() => {
    if (!manager.loading) void listChanged();
  }, [manager.loading, passkeys.length]);

  const hasTotp = status?.enabled ?? false;
  // The server's count goes first, and `??` keeps its 0: the length of the list stands in only
  // until a status is there.
  const passkeyCount = status?.passkeyCount ?? passkeys.length;
  // Shared by the PIN card and the step-up sheet. The two passkey answers can differ: with no
  // authenticator app, one passkey and a device without support, `passkeyOnly` is true while
  // `canUsePasskey` is false.
  const proof = {
    hasTotp,
    canUsePasskey: supported && passkeys.some((passkey) => passkey.status === 'active'),
    passkeyOnly: !hasTotp && passkeyCount > 0,
  };
  // The skeletons stand only for a load without an error. After a failure the cards are drawn all
  // the same, with `status` undefined, and the notice above them is hidden while a retry runs.
  // `back` is false during an addition, in step with the leave block; undefined leaves the choice
  // to `Screen`.
  return (
    <Screen scroll title="Sign-in & security" back={manager.isAdding ? false : undefined} gap="base">
      {loading && !error ? (
        <>
          <Skeleton height={180} radius={20} />
          <Skeleton height={220} radius={20} />
        </>
      ) : (
        <>
          {error && !loading && !isRefreshing && (
            <Notice tone="danger" text={error.message} button={{ label: 'Retry', onPress: reload }} />
          )}
          <Columns>
            <Column>
              <TwoStepCard status={status} passkeyCount={passkeyCount} />
            </Column>
            <Column>
              {(staffMfa || passkeys.length > 0) && (
                <PasskeysCard manager={manager} supported={supported && staffMfa} onRecoveryCodes={setNewCodes} />
              )}
              <CareStationPinCard {...proof} />
            </Column>
          </Columns>
        </>
      )}
      <StepUpSheet manager={manager} {...proof} />
      <NewCodesSheet
        codes={newCodes}
        onSaved={() => {
          haptic.success();
          // The codes are held nowhere else on this screen, so this both closes the sheet and
          // drops them. It must therefore follow the confirmation and nothing earlier.
          setNewCodes([]);
          toast.success('Passkey added');
          // Not awaited: the sheet is closed before the refreshed account arrives.
          void authStore.getState().refreshMe();
        }}
      />
    </Screen>
  );
}

function TwoStepCard({ status, passkeyCount }: { status?: MfaStatus; passkeyCount: number }) {
  // Without a status the defaults apply, but the badge, the lines and both buttons wait for a real
  // one, so nobody reads "Required" before the server has spoken. The buttons exclude each other
  // through `isOn`. A remaining count of 0 is still shown, because only undefined hides that line.
  const { isOn = false, enabled = false, recoveryCodesRemaining } = status ?? {};
  return (
    <Card gap="md">
      <CardHead title="Two-step sign-in">
        {status && <StatusBadge tone={isOn ? 'success' : 'warning'} label={isOn ? 'On' : 'Required'} dot={false} />}
      </CardHead>
      <Caption text="Staff accounts need a second step after the password before they can open patient records." />
      {status && (
        <Stack gap="xs">
          <Text>Authenticator app: {enabled ? 'On' : 'Not set up'}</Text>
          <Text>Passkeys: {passkeyCount || 'None'}</Text>
          {recoveryCodesRemaining !== undefined && <Text muted>Recovery codes left: {recoveryCodesRemaining}</Text>}
        </Stack>
      )}
      {status && !isOn && <Button label="Set up two-factor" size="lg" onPress={() => router.push('/mfa-setup')} />}
      {isOn && !enabled && (
        <Button
          label="Add an authenticator app"
          variant="outline"
          onPress={() => router.push('/mfa-setup?method=totp')}
        />
      )}
    </Card>
  );
}

/** Closes only once the person has said that the codes are safe. */
function NewCodesSheet({ codes, onSaved }: { codes: string[]; onSaved: () => void }) {
  // The list itself is the open state. As `onClose` does nothing and leaving is blocked for as
  // long as codes are there, the button is the one way out that this sheet offers.
  const isOpen = codes.length > 0;
  useLeaveBlock(isOpen);
  return (
    <Sheet visible={isOpen} onClose={() => {}} title="Save your recovery codes">
      <Stack gap="base">
        <Text muted>
          These one-time recovery codes are shown once. Each one signs you in exactly once if you lose your phone or
          passkey.
        </Text>
        <RecoveryCodes codes={codes} />
        <Button label="I have saved my codes" size="lg" onPress={onSaved} />
      </Stack>
    </Sheet>
  );
}
