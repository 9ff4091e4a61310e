import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { PpidAuthorization } from './bedside';
import { localTime } from './medication';
import type { BedsideCheck } from './useBedsideCheck';

interface SignOffStepProps {
  check: BedsideCheck;
  authorization: PpidAuthorization;
  onCancel: () => void;
}

export const SignOffStep = ({ check, authorization: { expiresAt, checks, pack }, onCancel }: SignOffStepProps) => (
  <>
    <Card gap="sm" tone="success" elevation="none">
      <StatusBadge label="All checks passed" tone="success" dot={false} />
      <Text aria-live="polite">
        Step 4 of 4 · This authorization is single-use and expires at {localTime(expiresAt)}.
      </Text>
    </Card>
    <Stack gap="xs">
      {checks.map((label) => (
        <Row key={label} align="start">
          <Text tone="success">✓</Text>
          <Text grow>{label}</Text>
        </Row>
      ))}
    </Stack>
    <Card gap="sm" elevation="none">
      <Text muted>{pack}</Text>
      <CardHead isHeading title="Nurse Dual Sign-Off (Face ID / Touch ID or 4-digit PIN)" />
      <Input
        label="Nurse PIN (fallback if biometric unavailable)"
        placeholder="Enter 4-digit nurse PIN"
        keyboardType="number-pad"
        autoComplete="off"
        maxLength={4}
        secureTextEntry
        value={check.entries.pin}
        onChangeText={(pin) => check.enter({ pin })}
      />
    </Card>
    <Button
      label="Confirm Administration (Biometric / PIN)"
      size="lg"
      loading={check.isBusy}
      disabled={!check.online}
      onPress={check.administer}
    />
    {/* Once the dose is on its way to the server, nothing here can take it back. */}
    <Button label="Cancel — do not administer" variant="outline" disabled={check.isBusy} onPress={onCancel} />
  </>
);
