import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { motion } from '@/platform/motion';

import { CountPill } from './CountPill';
import type { SegmentedTabsProps } from './SegmentedTabs';
import { Tab } from './Tab';
import { Text } from './Text';
import { useTheme } from './theme';
import { radii, spacing } from './tokens';

/** More tabs than `SegmentedTabs` has room for: they keep their size, and the row scrolls to the one on show. */
export function PillTabs<Value extends string>({ options, value, onChange }: Omit<SegmentedTabsProps<Value>, 'style'>) {
  const { color } = useTheme();
  const scroller = useRef<ScrollView>(null);
  const starts = useRef<Partial<Record<Value, number>>>({});
  useEffect(() => {
    const start = starts.current[value];
    // A part of the one before it stays in sight, and leads back.
    if (start !== undefined) scroller.current?.scrollTo({ x: Math.max(0, start - 64), animated: !motion.reduced() });
  }, [value]);
  return (
    <ScrollView
      ref={scroller}
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.scroller}
      contentContainerStyle={styles.row}
    >
      {options.map((option) => {
        const isSelected = option.value === value;
        return (
          <Tab
            key={option.value}
            title={option.label}
            count={option.badge}
            isSelected={isSelected}
            onPress={() => onChange(option.value)}
            onLayout={({ nativeEvent }) => {
              starts.current[option.value] = nativeEvent.layout.x;
            }}
            style={[styles.pill, { backgroundColor: isSelected ? color.primary : color.surfaceAlt }]}
          >
            <Text variant="label" color={isSelected ? color.onPrimary : color.text}>
              {option.label}
            </Text>
            <CountPill count={option.badge} fill={color.surface} ink={color.text} />
          </Tab>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  // Out to the screen's edges, where a pill that is cut off shows that there are more.
  scroller: { flexGrow: 0, marginHorizontal: -spacing.gutter },
  row: { gap: spacing.sm, paddingHorizontal: spacing.gutter },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: spacing.md,
    borderRadius: radii.pill,
  },
});
