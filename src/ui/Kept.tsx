import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

import { spacing } from './tokens';

/** Drawn when it is first shown, and from then on only hidden: what was typed in a tab waits there. */
export function Kept({ shown, children }: { shown: boolean; children: ReactNode }) {
  const [wasShown, setWasShown] = useState(shown);
  if (shown && !wasShown) setWasShown(true);
  return wasShown && <View style={{ display: shown ? 'flex' : 'none', gap: spacing.md }}>{children}</View>;
}
