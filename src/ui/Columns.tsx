import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** Side by side where there is room for two, one below the other on a phone. */
export const Columns = ({ children }: { children: ReactNode }) => <View style={styles.columns}>{children}</View>;

export const Column = ({ children }: { children: ReactNode }) => <View style={styles.column}>{children}</View>;

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: 20 },
  column: { flexGrow: 1, flexShrink: 1, flexBasis: 340, gap: 20 },
});
