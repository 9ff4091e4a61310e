import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Badge } from './Badge';
import { Text } from './Text';
import { humanizeStatus, statusToTone, type Tone, toneColors, useTheme } from './theme';

export type StatusBadgeProps = {
  /** The server's status word: it gives tone and text unless they are given. */
  status?: unknown;
  label?: string;
  tone?: Tone;
  dot?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function StatusBadge({ status, label, tone = statusToTone(status), dot = true, style }: StatusBadgeProps) {
  const theme = useTheme();
  const { bg, fg } = toneColors(theme, tone);
  return (
    <Badge fill={bg} style={style}>
      {dot && <View style={[styles.dot, { backgroundColor: fg }]} />}
      <Text variant="caption" color={fg} style={[styles.text, { fontFamily: theme.fontFamily.semibold }]}>
        {label ?? humanizeStatus(status)}
      </Text>
    </Badge>
  );
}

const styles = StyleSheet.create({
  dot: { width: 6, height: 6, borderRadius: 3 },
  text: { flexShrink: 1 },
});
