import { useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { timeOf } from '@/core/rules/answers';
import { twoDigits } from '@/core/rules/time';
import { Badge } from '@/ui/Badge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { useNow } from '@/ui/useNow';

interface ConsultTimerProps {
  startedAt?: unknown;
  /** Without a start it counts from when it was first shown, instead of not showing. */
  alwaysRun?: boolean;
  /** "overlay" lies on a picture. */
  variant?: 'default' | 'overlay';
  style?: StyleProp<ViewStyle>;
}

export function ConsultTimer({ startedAt, alwaysRun = false, variant = 'default', style }: ConsultTimerProps) {
  const { color } = useTheme();
  const [shownAt] = useState(Date.now);
  const origin = timeOf(startedAt) ?? (alwaysRun ? shownAt : undefined);
  const now = useNow(1000, origin !== undefined);
  if (origin === undefined) return null;

  const [fill, dot, ink] =
    variant === 'overlay' ? [OVER_PICTURE, 'white', 'white'] : [color.surfaceAlt, color.primary, color.text];
  return (
    <Badge fill={fill} style={style}>
      <View style={[styles.dot, { backgroundColor: dot }]} />
      <Text variant="label" role="timer" color={ink} style={styles.digits}>
        {formatElapsed((now - origin) / 1000)}
      </Text>
    </Badge>
  );
}

/** The ground of white words on a picture, whatever that shows. */
export const OVER_PICTURE = 'rgba(0, 0, 0, 0.6)';

/** "07:05", and from an hour on "1:07:05". */
function formatElapsed(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds));
  const hours = Math.floor(whole / 3600);
  return `${hours ? `${hours}:` : ''}${twoDigits(Math.floor(whole / 60) % 60)}:${twoDigits(whole % 60)}`;
}

export function consultDuration(startedAt: unknown, endedAt: unknown): string | undefined {
  const span = (timeOf(endedAt) ?? NaN) - (timeOf(startedAt) ?? NaN);
  return span >= 0 ? formatElapsed(span / 1000) : undefined;
}

const styles = StyleSheet.create({
  dot: { width: 6, height: 6, borderRadius: 3 },
  digits: { fontVariant: ['tabular-nums'] },
});
