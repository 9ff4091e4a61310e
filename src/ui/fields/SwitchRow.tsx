import { StyleSheet, View } from 'react-native';

import { Pressable } from '../Pressable';
import { Text } from '../Text';
import { useTheme } from '../theme';

interface SwitchRowProps {
  title: string;
  note?: string;
  isOn: boolean;
  onChange: (isOn: boolean) => void;
  disabled?: boolean;
  /** Read out in place of the title. */
  accessibilityLabel?: string;
}

/** Something that is on or off. The whole row can be pressed. */
export function SwitchRow({ title, note, isOn, onChange, disabled = false, accessibilityLabel }: SwitchRowProps) {
  const { color } = useTheme();
  return (
    <Pressable
      role="switch"
      aria-label={accessibilityLabel ?? title}
      aria-checked={isOn}
      accessibilityHint={note}
      disabled={disabled}
      onPress={() => onChange(!isOn)}
      style={[styles.row, { opacity: disabled ? 0.5 : 1 }]}
    >
      <View style={{ flex: 1, gap: 2 }}>
        <Text variant="bodyMedium">{title}</Text>
        {!!note && (
          <Text variant="caption" muted>
            {note}
          </Text>
        )}
      </View>
      <View style={[styles.track, { backgroundColor: isOn ? color.primary : color.borderStrong }]}>
        <View style={[styles.knob, isOn && { alignSelf: 'flex-end' }]} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 16, minHeight: 48, paddingVertical: 8 },
  track: { width: 48, height: 28, borderRadius: 14, padding: 3 },
  knob: { width: 22, height: 22, borderRadius: 11, backgroundColor: '#ffffff' },
});
