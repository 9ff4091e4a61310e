import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { formatBadgeCount } from '@/core/data/urgentBadges';
import { CountPill } from '@/ui/CountPill';
import { Pressable } from '@/ui/Pressable';
import { useTheme } from '@/ui/theme';

interface HeaderIconProps {
  /** Says the count too: the pill that shows it is silent. */
  label: string;
  hint?: string;
  count?: number;
  stale?: boolean;
  onPress: () => void;
  /** The icon itself. */
  children: ReactNode;
}

/** A round button of a screen's header. */
export function HeaderIcon({ label, hint, count = 0, stale = false, onPress, children }: HeaderIconProps) {
  const { color } = useTheme();
  return (
    <Pressable
      role="button"
      aria-label={label}
      accessibilityHint={hint}
      aria-busy={stale}
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => [styles.circle, { backgroundColor: color.surfaceAlt, opacity: pressed ? 0.75 : 1 }]}
    >
      {children}
      <CountPill count={formatBadgeCount(count)} ring style={[styles.count, stale && { opacity: 0.7 }]} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  circle: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  count: { position: 'absolute', top: -2, right: -4 },
});
