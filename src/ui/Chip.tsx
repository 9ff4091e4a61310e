import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { PressScale } from './PressScale';
import { Text } from './Text';
import { type Tone, toneColors, useTheme } from './theme';

export type ChipProps = {
  label: string;
  selected?: boolean;
  disabled?: boolean;
  /** Of a chip that does something instead of being chosen. */
  tone?: Tone;
  onPress?: () => void;
  leftIcon?: ReactNode;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
};

export function Chip(props: ChipProps) {
  const { label, selected = false, disabled = false, tone, onPress, leftIcon, accessibilityLabel, style } = props;
  const theme = useTheme();
  const { color, radii } = theme;
  const toned = tone && toneColors(theme, tone);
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
      frameStyle={styles.frame}
      style={[
        styles.chip,
        // Round at one line, and clear of its words at several.
        { borderRadius: radii['2xl'], opacity: disabled ? 0.55 : 1 },
        selected
          ? { backgroundColor: color.primary, borderColor: color.primary }
          : { backgroundColor: toned?.bg ?? color.surface, borderColor: toned?.fg ?? color.borderStrong },
        style,
      ]}
    >
      {leftIcon}
      <Text variant="label" color={selected ? color.onPrimary : (toned?.fg ?? color.text)} style={styles.label}>
        {label}
      </Text>
    </PressScale>
  );
}

const styles = StyleSheet.create({
  frame: { maxWidth: '100%' },
  label: { flexShrink: 1 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 14,
    paddingVertical: 9,
    borderWidth: 1,
  },
});
