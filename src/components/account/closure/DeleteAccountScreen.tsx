import { router } from 'expo-router';
import { useState } from 'react';

import { signOutToLogin } from '@/components/shell/gates/signOut';
import { accountApi } from '@/core/api/endpoints/account';
import { syncQueue } from '@/core/api/syncQueue';
import { fieldsOf, text } from '@/core/base/readers';
import { usePoll } from '@/core/data/usePoll';
import { closureStatusCopy } from '@/core/rules/accountClosureCopy';
import { inWords } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { biometricStorage } from '@/core/session/biometricVault';
import { userIdOf } from '@/core/session/sessionUser';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { FormSheet } from '@/ui/FormSheet';
import { RadioRows } from '@/ui/RadioRows';
import { Screen } from '@/ui/Screen';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { useAction } from '@/ui/useAction';

import { Column, Columns } from '@/ui/Columns';

interface ClosureCase {
  status: string;
  caseId?: string;
}

/** Asks for the account to be closed, and follows the request. */
export function DeleteAccountScreen() {
  const { data: closure, refresh } = usePoll(async () => readClosure(await accountApi.getDeletion()), {
    interval: 15_000,
  });
  const isOpen = closure && closure.status !== 'cancelled' && closure.status !== 'denied';
  return (
    <Screen
      scroll
      headerLeft={<BackNav fallback="/(tabs)/profile" />}
      title="Delete account"
      subtitle="Close your Quenmara Pro account and remove personal login access across devices."
      gap="base"
    >
      {isOpen ? <ClosureStatus closure={closure} refresh={refresh} /> : <ClosureForm refresh={refresh} />}
    </Screen>
  );
}

function readClosure(answer: unknown): ClosureCase | null {
  const { status, caseId } = fieldsOf(answer);
  return typeof status === 'string' ? { status, caseId: text(caseId) } : null;
}

const CANCELLABLE = ['requested', 'identity_verified', 'under_review', 'care_hold'];

function ClosureStatus({ closure, refresh }: { closure: ClosureCase; refresh: () => Promise<void> }) {
  const { status, caseId } = closure;
  const { label, detail } = closureStatusCopy(status);
  const { color } = useTheme();
  const email = useAuthStore(({ user }) => user?.email);
  const { run, busy } = useAction();
  const cancel = () =>
    run('cancel', accountApi.cancelDeletion, {
      ok: 'Account-closure request cancelled',
      fail: 'This request can no longer be cancelled',
      then: refresh,
    });
  return (
    <>
      <Card style={{ gap: 10, borderColor: color.warning }}>
        <Text variant="heading">{label}</Text>
        <StatusBadge tone="warning" label={inWords(status)} style={{ alignSelf: 'flex-start' }} />
        <Text>{detail}</Text>
        <Text variant="caption" muted>
          Account: {email || 'Registered staff account'} · Case ID: {caseId}
        </Text>
      </Card>
      {CANCELLABLE.includes(status) && (
        <Button label="Cancel deletion request" variant="outline" loading={busy('cancel')} onPress={cancel} />
      )}
      <Button
        label="Sign out & clear this device"
        variant="danger"
        loading={busy('clear')}
        onPress={() => run('clear', signOutAndClear)}
      />
    </>
  );
}

/** Leaves nothing of the person on the device. A server that can't be reached delays none of it. */
async function signOutAndClear(): Promise<void> {
  const userId = userIdOf(useAuthStore.getState().user);
  const signedOut = signOutToLogin();
  await Promise.all([signedOut, biometricStorage.clear(), userId && syncQueue.removeOwned(userId)]);
}

const REASONS = [
  { value: '', label: 'Prefer not to say' },
  { value: 'no_longer_needed', label: 'No longer working at a Quenmara facility' },
  { value: 'privacy_concern', label: 'Privacy or data protection concern' },
  { value: 'duplicate_account', label: 'Switching to another clinical role or account' },
  { value: 'other', label: 'Other' },
];

function ClosureForm({ refresh }: { refresh: () => Promise<void> }) {
  const { color } = useTheme();
  const [reason, setReason] = useState('');
  const [isConfirming, setConfirming] = useState(false);
  const [error, setError] = useState('');
  return (
    <>
      <Columns>
        <Column>
          <Card style={{ gap: 10, borderColor: color.danger }}>
            <Text variant="heading" tone="danger">
              What happens when you delete your account
            </Text>
            <Text>
              • Your login credentials, active sessions, push tokens, and mobile device caches are revoked immediately.
            </Text>
            <Text>
              • Care and operational dependencies (active consultations, open shifts, or pending handoffs) are reviewed
              so patient care is never interrupted.
            </Text>
            <Text>
              • <Text variant="bodyMedium">Statutory clinical & audit retention:</Text> under the Nigeria Data
              Protection Act (NDPA) 2023 and professional medical/health-records regulations, signed clinical notes,
              prescriptions, lab orders, and audit logs you authored on behalf of a facility are retained in restricted
              archival storage and cannot be altered or erased by closing your staff login.
            </Text>
          </Card>
        </Column>
        <Column>
          <Card>
            <RadioRows label="Why are you leaving? (optional)" options={REASONS} value={reason} onChange={setReason} />
          </Card>
          <Card title="Review our Privacy Policy">
            <Caption text="Read how Quenmara handles staff credentials, clinical audit trails, and NDPA 2023 data rights." />
            <Button
              label="Open Privacy Policy"
              size="sm"
              variant="outline"
              fullWidth={false}
              style={{ alignSelf: 'flex-start' }}
              onPress={() => router.push('/legal/privacy')}
            />
          </Card>
          <Button
            label="Continue to account deletion"
            variant="danger"
            onPress={() => {
              setError('');
              setConfirming(true);
            }}
          />
        </Column>
      </Columns>

      <FormSheet
        visible={isConfirming}
        onClose={() => setConfirming(false)}
        title="Verify your identity"
        intro="Enter your current password and type CLOSE to confirm permanent closure of your Quenmara Pro account."
        keepsDraft
        fields={[
          {
            name: 'password',
            label: 'Current password *',
            accessibilityLabel: 'Current password',
            placeholder: 'Enter your password',
            secureTextEntry: true,
            autoCapitalize: 'none',
            autoCorrect: false,
            autoComplete: 'current-password',
          },
          {
            name: 'confirmation',
            label: 'Type CLOSE to confirm *',
            accessibilityLabel: 'Type CLOSE to confirm',
            placeholder: 'CLOSE',
            autoCapitalize: 'characters',
            autoCorrect: false,
          },
        ]}
        check={({ password, confirmation }) =>
          !password.trim()
            ? 'Enter your current password to verify your identity.'
            : confirmation.trim().toUpperCase() !== 'CLOSE' && 'Type CLOSE in the confirmation field to proceed.'
        }
        send={({ password }) => {
          setError('');
          return accountApi.requestDeletion({
            currentPassword: password.trim(),
            confirmation: 'CLOSE',
            ...(reason && { reasonCategory: reason }),
          });
        }}
        submit="Submit verified deletion request"
        submitVariant="danger"
        cancel="Keep my account"
        ok="Verified account-closure request submitted"
        fail="Could not submit account deletion request."
        say={setError}
        then={refresh}
      >
        {!!error && (
          <Text role="alert" tone="danger">
            {error}
          </Text>
        )}
      </FormSheet>
    </>
  );
}
