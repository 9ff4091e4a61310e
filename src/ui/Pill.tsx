import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Pressable } from './Pressable';
import { Text } from './Text';
import { type StatusTone, toneColors, useTheme } from './theme';

export type PillProps = {
  text: string;
  tone: StatusTone;
  /** A spinner in place of the dot. */
  busy?: boolean;
  /** Without it the pill only tells. */
  onPress?: () => void;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
};

/** A short notice that floats over content. */
export function Pill({ text, tone, busy = false, onPress, accessibilityLabel = text, style }: PillProps) {
  const theme = useTheme();
  const { bg, fg } = toneColors(theme, tone);
  return (
    <Pressable
      role={onPress && 'button'}
      aria-label={accessibilityLabel}
      accessibilityHint={accessibilityLabel === text ? undefined : text}
      disabled={!onPress}
      onPress={onPress}
      hitSlop={4}
      // The soft fills let through what lies under them: the surface doesn't.
      style={[styles.frame, theme.shadow.md, { backgroundColor: theme.color.surface }, style]}
    >
      <View style={[styles.pill, { backgroundColor: bg, borderColor: fg }]}>
        {busy ? (
          <ActivityIndicator aria-hidden size="small" color={fg} />
        ) : (
          <View style={[styles.dot, { backgroundColor: fg }]} />
        )}
        <Text variant="label" style={styles.text}>
          {text}
        </Text>
      </View>
    </Pressable>
  );
}

/** Round ends at one line; at several, corners that leave the words whole. */
const RADIUS = 24;

const styles = StyleSheet.create({
  frame: { alignSelf: 'center', borderRadius: RADIUS },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderRadius: RADIUS,
    borderWidth: 1,
    paddingVertical: 8,
    paddingHorizontal: 14,
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
  text: { flexShrink: 1 },
});
