import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Notice } from '@/ui/Notice';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

interface SecondStepChoiceProps {
  /** A passkey is there already, and this account needs one thing more. */
  needsMore: boolean;
  addPasskey: () => void;
  isAddingPasskey: boolean;
  setUpApp: () => void;
}

export const AUTHENTICATOR_APPS = 'Google Authenticator, Microsoft Authenticator, 1Password, or any TOTP app.';

/** A passkey or an authenticator app. */
export function SecondStepChoice({ needsMore, addPasskey, isAddingPasskey, setUpApp }: SecondStepChoiceProps) {
  const app = (
    <Button label="Use an authenticator app" variant="outline" disabled={isAddingPasskey} onPress={setUpApp} />
  );
  if (needsMore) {
    return (
      <>
        <Notice
          tone="warning"
          text="Your passkey is saved. Administrator accounts need one more."
          note="Add a second passkey — for example on another device or a security key — or set up an authenticator app. Until then, Quenmara keeps patient data locked for this account."
        />
        <Button label="Add another passkey" loading={isAddingPasskey} onPress={addPasskey} />
        {app}
      </>
    );
  }
  return (
    <>
      <Stack gap="xs">
        <Text variant="bodyMedium">Choose your second step</Text>
        <Text muted>
          Every staff account needs a second step after the password before it can open patient records.
        </Text>
      </Stack>
      <Card gap="md">
        <CardHead title="Passkey">
          <StatusBadge tone="success" label="Recommended" dot={false} />
        </CardHead>
        <Text muted>
          Confirm with your fingerprint, face or screen lock. Nothing to type, and it only works on Quenmara, so
          it&apos;s phishing-resistant.
        </Text>
        <Button label="Set up a passkey (recommended)" loading={isAddingPasskey} onPress={addPasskey} />
      </Card>
      <Card title="Authenticator app" gap="md">
        <Text muted>{AUTHENTICATOR_APPS}</Text>
        {app}
      </Card>
    </>
  );
}
