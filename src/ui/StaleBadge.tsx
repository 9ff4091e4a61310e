import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from './Text';
import { useTheme } from './theme';
import { useNow } from './useNow';

export type StaleBadgeProps = {
  /** Epoch milliseconds. */
  lastUpdatedAt?: number | null;
  stale?: boolean;
  offline?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** How fresh the data on show is. */
export function StaleBadge({ lastUpdatedAt, stale = false, offline = false, style }: StaleBadgeProps) {
  const { color } = useTheme();
  // Nothing else draws it anew while the network is away, and it would go on saying "just now".
  const now = useNow(60_000);
  if (!lastUpdatedAt && !offline) return null;
  const warns = offline || stale;
  return (
    <View style={[styles.badge, style]}>
      <View style={[styles.dot, { backgroundColor: warns ? color.warning : color.success }]} />
      <Text variant="caption" tone={warns ? 'warning' : undefined} subtle>
        {formatUpdatedAgo(lastUpdatedAt, now) + (offline ? ' · offline' : '')}
      </Text>
    </View>
  );
}

/** Each step rounds what the step before it gave, so that 59.5 minutes are an hour. */
export function formatUpdatedAgo(lastUpdatedAt?: number | null, now = Date.now()): string {
  if (!lastUpdatedAt) return 'Not updated yet';
  const seconds = Math.round(Math.max(0, now - lastUpdatedAt) / 1000);
  const minutes = Math.round(seconds / 60);
  const hours = Math.round(minutes / 60);
  if (seconds < 45) return 'Updated just now';
  if (minutes < 60) return `Updated ${minutes}m ago`;
  if (hours < 24) return `Updated ${hours}h ago`;
  return `Updated ${Math.round(hours / 24)}d ago`;
}

const styles = StyleSheet.create({
  badge: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 6, height: 6, borderRadius: 3 },
});
