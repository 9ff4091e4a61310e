import { router } from 'expo-router';
import { useState } from 'react';

import { accountApi } from '@/core/api/endpoints/account';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { RadioRows } from '@/ui/fields/RadioRows';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { Text } from '@/ui/Text';

const REASONS = [
  { value: '', label: 'Prefer not to say' },
  { value: 'no_longer_needed', label: 'No longer working at a Quenmara facility' },
  { value: 'privacy_concern', label: 'Privacy or data protection concern' },
  { value: 'duplicate_account', label: 'Switching to another clinical role or account' },
  { value: 'other', label: 'Other' },
];

interface ClosureFormProps {
  reason: string;
  onReason: (reason: string) => void;
  refresh: () => Promise<void>;
}

/** What closing the account means, and the request for it. */
export function ClosureForm({ reason, onReason, refresh }: ClosureFormProps) {
  const [isConfirming, setConfirming] = useState(false);
  const [error, setError] = useState('');
  return (
    <>
      <Columns>
        <Column>
          <Consequences />
        </Column>
        <Column>
          <Card>
            <RadioRows label="Why are you leaving? (optional)" options={REASONS} value={reason} onChange={onReason} />
          </Card>
          <Card title="Review our Privacy Policy">
            <Caption text="Read how Quenmara handles staff credentials, clinical audit trails, and NDPA 2023 data rights." />
            <SmallButtons
              variant="outline"
              buttons={[{ label: 'Open Privacy Policy', onPress: () => router.push('/legal/privacy') }]}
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
        refresh={refresh}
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

const Consequences = () => (
  <Card tone="danger" gap="sm">
    <Text variant="heading" tone="danger" role="heading" aria-level={2}>
      What happens when you delete your account
    </Text>
    <Text>
      • Your login credentials, active sessions, push tokens, and mobile device caches are revoked immediately.
    </Text>
    <Text>
      • Care and operational dependencies (active consultations, open shifts, or pending handoffs) are reviewed so
      patient care is never interrupted.
    </Text>
    <Text>
      • <Text variant="bodyMedium">Statutory clinical & audit retention:</Text> under the Nigeria Data Protection Act
      (NDPA) 2023 and professional medical/health-records regulations, signed clinical notes, prescriptions, lab orders,
      and audit logs you authored on behalf of a facility are retained in restricted archival storage and cannot be
      altered or erased by closing your staff login.
    </Text>
  </Card>
);
