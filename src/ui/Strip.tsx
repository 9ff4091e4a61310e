import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';

import { spacing } from './tokens';

/** Side by side in one line, which scrolls when it is longer than the screen is wide. */
export const Strip = ({ children }: { children: ReactNode }) => (
  <ScrollView
    horizontal
    keyboardShouldPersistTaps="handled"
    showsHorizontalScrollIndicator={false}
    style={{ flexGrow: 0 }}
    contentContainerStyle={{ gap: spacing.sm, alignItems: 'center' }}
  >
    {children}
  </ScrollView>
);
