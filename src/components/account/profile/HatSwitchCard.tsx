import { StyleSheet, View } from 'react-native';

import { formatHatAppointmentSummary } from '@/components/shell/appointments/hats';
import { moveTo } from '@/components/shell/navigation/moveTo';
import { useHatSwitch } from '@/components/shell/appointments/useHatSwitch';
import { humanizeRole } from '@/core/rules/roles';
import type { PractitionerRole } from '@/core/session/practitioner';
import { Stack } from '@/ui/Stack';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { toast } from '@/ui/toast';

import { Section } from '@/ui/Section';

interface HatSwitchCardProps {
  hats: PractitionerRole[];
  current?: PractitionerRole;
}

/** The person's appointments, one tap apart. */
export function HatSwitchCard({ hats, current }: HatSwitchCardProps) {
  const { color, fontFamily } = useTheme();
  const { wear, busy } = useHatSwitch('Could not switch active role', (hat) => {
    toast.success(`Switched active hat to ${humanizeRole(hat.role)} (${hat.facilityName ?? hat.facilityId})`);
    // The tabs have started over on the first one.
    moveTo('/(tabs)/profile');
  });
  return (
    <Section title="Switch Active Hat">
      <Card gap="xs">
        <Caption text="You have multiple active clinical appointments. Tap an appointment below to instantly switch your active hat." />
        {hats.map((hat) => {
          const { hatLabel, facilityLabel } = formatHatAppointmentSummary(hat);
          const isCurrent = hat.practitionerRoleId === current?.practitionerRoleId;
          return (
            <View key={hat.practitionerRoleId} style={[styles.hat, { borderTopColor: color.divider }]}>
              <Stack gap="none" grow>
                <Text variant="bodyMedium" style={isCurrent && { fontFamily: fontFamily.bold }}>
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
            </View>
          );
        })}
      </Card>
    </Section>
  );
}

const styles = StyleSheet.create({
  hat: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 60, paddingVertical: 8, borderTopWidth: 1 },
});
