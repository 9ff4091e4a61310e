import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { PressScale } from './PressScale';
import { Text } from './Text';
import { useTheme } from './theme';

export type ChipProps = {
  label: string;
  selected?: boolean;
  disabled?: boolean;
  onPress?: () => void;
  leftIcon?: ReactNode;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
};

export function Chip(props: ChipProps) {
  const { label, selected = false, disabled = false, onPress, leftIcon, accessibilityLabel, style } = props;
  const { color, radii } = useTheme();
  return (
    <PressScale
      to={0.94}
      bounciness={8}
      onPress={onPress}
      disabled={disabled}
      aria-label={accessibilityLabel}
      accessibilityState={{ selected }}
      // What browsers call a chosen button.
      {...{ 'aria-pressed': selected }}
      hitSlop={4}
      style={[
        styles.chip,
        { borderRadius: radii.pill, opacity: disabled ? 0.55 : 1 },
        selected
          ? { backgroundColor: color.primary, borderColor: color.primary }
          : { backgroundColor: color.surface, borderColor: color.border },
        style,
      ]}
    >
      {leftIcon}
      <Text variant="label" color={selected ? color.onPrimary : color.text}>
        {label}
      </Text>
    </PressScale>
  );
}

const styles = StyleSheet.create({
  chip: {
    ...{ flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
    ...{ paddingHorizontal: 14, paddingVertical: 9, borderWidth: 1 },
  },
});
