import type { ReactNode } from 'react';
import { View } from 'react-native';

import { spacing } from './tokens';

/** A list, and beside it what is chosen from it: for wide windows. */
export const Split = ({ list, detail }: { list: ReactNode; detail: ReactNode }) => (
  <View style={{ flexDirection: 'row', alignItems: 'flex-start', gap: spacing.base }}>
    <View style={{ width: '39%', minWidth: 270 }}>{list}</View>
    <View style={{ flex: 1, minWidth: 0 }}>{detail}</View>
  </View>
);
