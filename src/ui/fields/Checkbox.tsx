import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { haptic } from '../haptic';
import { Pressable } from '../Pressable';
import { Text } from '../Text';
import { useTheme } from '../theme';

interface CheckboxProps {
  label: string;
  checked: boolean;
  onChange: (checked: boolean) => void;
  disabled?: boolean;
  /** Under the label, and pressed with it. */
  children?: ReactNode;
}

export function Checkbox({ label, checked, onChange, disabled = false, children }: CheckboxProps) {
  const { color } = useTheme();
  const toggle = () => {
    haptic.select();
    onChange(!checked);
  };
  return (
    <Pressable
      role="checkbox"
      aria-checked={checked}
      aria-label={label}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={toggle}
      style={[styles.row, { opacity: disabled ? 0.5 : 1 }]}
    >
      <View
        style={[
          styles.box,
          { borderColor: checked ? color.primary : color.borderStrong },
          checked && { backgroundColor: color.primary },
        ]}
      >
        {checked && (
          <Text variant="label" allowFontScaling={false} color={color.onPrimary}>
            ✓
          </Text>
        )}
      </View>
      <View style={{ flex: 1, gap: 4 }}>
        <Text>{label}</Text>
        {children}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  box: { width: 24, height: 24, borderRadius: 6, borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
});
