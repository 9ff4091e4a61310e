import { StyleSheet, View } from 'react-native';

import { Stack } from '@/ui/Stack';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Text } from '@/ui/Text';
import { toneColors, useTheme } from '@/ui/theme';

interface AvailabilityCardProps {
  title: string;
  caption: string;
  online: boolean;
  saving: boolean;
  disabled?: boolean;
  onSwitch: () => void;
}

/** Whether work is sent to the person now, and the button that changes it. */
export function AvailabilityCard({ title, caption, online, saving, disabled, onSwitch }: AvailabilityCardProps) {
  const { fg } = toneColors(useTheme(), online ? 'success' : 'neutral');
  return (
    <Card style={styles.card}>
      <View aria-hidden style={[styles.dot, { backgroundColor: fg }]} />
      <Stack gap="xs" grow aria-live="polite">
        <Text variant="bodyMedium">{title}</Text>
        <Caption text={caption} />
      </Stack>
      <Button
        label={online ? 'Go offline' : 'Go online'}
        variant={online ? 'outline' : 'primary'}
        size="sm"
        fullWidth={false}
        loading={saving}
        disabled={disabled}
        onPress={onSwitch}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
