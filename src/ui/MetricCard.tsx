import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { Card, splitCardStyles } from './Card';
import { fitLine } from './fitLine';
import { Text } from './Text';
import { type Tone, toneColors, useTheme } from './theme';

export type MetricCardProps = {
  label: string;
  value: string | number;
  hint?: string;
  icon?: ReactNode;
  tone?: Tone;
  trend?: { direction: 'up' | 'down' | 'flat'; value: string };
  onPress?: () => void;
  /** Smaller, with its dot in the corner: on a phone the list below it matters more. */
  dense?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function MetricCard(props: MetricCardProps) {
  const { label, value, hint, icon, tone = 'primary', trend, onPress, dense, style } = props;
  const theme = useTheme();
  const { bg, fg } = toneColors(theme, tone);
  const [arrow, course] = TRENDS[trend?.direction ?? 'flat'];
  const { outer, inner } = splitCardStyles(style);
  const { fontScale } = useWindowDimensions();
  const [room, setRoom] = useState(0);
  const isLow = dense && !icon && !trend;
  return (
    // The frame gives tiles that share a row equal widths, whether they can be pressed or not.
    <View style={outer}>
      <Card onPress={onPress} padding={dense ? 10 : undefined} style={[{ flexGrow: 1 }, inner]}>
        <View style={[styles.top, isLow && styles.corner]}>
          {icon ? (
            <View style={[styles.icon, { backgroundColor: bg, borderRadius: theme.radii.md }]}>{icon}</View>
          ) : (
            <View style={[styles.dot, { backgroundColor: fg }]} />
          )}
          {trend && (
            <Text
              variant="caption"
              color={toneColors(theme, course).fg}
              style={{ fontFamily: theme.fontFamily.semibold }}
            >
              {`${arrow} ${trend.value}`}
            </Text>
          )}
        </View>
        {/* An amount never breaks in two: half of one reads like another. */}
        <Text
          variant="display"
          onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}
          style={[
            isLow ? styles.lowValue : styles.value,
            { fontSize: fitLine(String(value), isLow ? 24 : 28, room / fontScale, 0.66) },
          ]}
        >
          {value}
        </Text>
        <View style={[styles.words, dense && styles.lowWords]}>
          <Text variant={dense ? 'caption' : 'label'} muted>
            {label}
          </Text>
          {!!hint && (
            <Text variant="caption" subtle>
              {hint}
            </Text>
          )}
        </View>
      </Card>
    </View>
  );
}

const TRENDS = { up: ['↑', 'success'], down: ['↓', 'danger'], flat: ['→', 'neutral'] } as const;

const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  icon: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 8, height: 8, borderRadius: 4 },
  corner: { position: 'absolute', top: 10, right: 10 },
  lowValue: { lineHeight: 28, marginRight: 10 },
  value: { lineHeight: 34, marginTop: 12 },
  words: { marginTop: 2, gap: 4 },
  // In one line where both have the room.
  lowWords: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
});
