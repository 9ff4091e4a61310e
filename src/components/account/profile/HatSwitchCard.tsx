import { formatHatAppointmentSummary } from '@/components/shell/appointments/hats';
import { useHatSwitch } from '@/components/shell/appointments/useHatSwitch';
import { humanizeRole } from '@/core/rules/roles';
import type { PractitionerRole } from '@/core/session/practitioner';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

interface HatSwitchCardProps {
  hats: PractitionerRole[];
  current?: PractitionerRole;
}

/** The person's appointments, one tap apart. */
export function HatSwitchCard({ hats, current }: HatSwitchCardProps) {
  const { wear, busy } = useHatSwitch({
    ok: (hat) => `Switched active hat to ${humanizeRole(hat.role)} (${hat.facilityName ?? hat.facilityId})`,
    fail: 'Could not switch active role',
    // The tabs have started over on the first one.
    to: '/(tabs)/profile',
  });
  return (
    <Section title="Switch Active Hat">
      <Card gap="md">
        <Caption text="You have multiple active clinical appointments. Tap an appointment below to instantly switch your active hat." />
        {hats.map((hat) => {
          const { hatLabel, facilityLabel } = formatHatAppointmentSummary(hat);
          const isCurrent = hat.practitionerRoleId === current?.practitionerRoleId;
          return (
            <Row key={hat.practitionerRoleId} gap="md">
              <Stack gap="none" grow>
                <Text variant="bodyMedium" strong={isCurrent}>
                  {hatLabel}
                </Text>
                <Caption text={facilityLabel} />
              </Stack>
              {isCurrent ? (
                <StatusBadge tone="success" label="Active Hat" />
              ) : (
                <Button
                  label="Switch"
                  accessibilityLabel={`Switch to ${hatLabel}, ${facilityLabel}`}
                  variant="outline"
                  size="sm"
                  fullWidth={false}
                  loading={busy(hat.practitionerRoleId)}
                  disabled={busy()}
                  onPress={() => wear(hat)}
                />
              )}
            </Row>
          );
        })}
      </Card>
    </Section>
  );
}
