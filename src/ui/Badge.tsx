import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

type BadgeProps = { fill: string; sides?: number; children: ReactNode; style?: StyleProp<ViewStyle> };

/** A coloured pill as wide as what it holds. The row around it keeps it so in a column, and centred in a row. */
export const Badge = ({ fill, sides = 10, children, style }: BadgeProps) => (
  <View style={[styles.place, style]}>
    <View style={[styles.pill, { backgroundColor: fill, paddingHorizontal: sides }]}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  place: { flexDirection: 'row', alignItems: 'center', maxWidth: '100%' },
  pill: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingVertical: 5,
    borderRadius: 999,
  },
});
