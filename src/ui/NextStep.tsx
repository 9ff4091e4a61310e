import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { useTouchable } from './useTouchable';

/**
 * Around a button that changes into the next step when it was pressed, with the step as its `key`: on a fast line the
 * second half of a double tap would take that one too.
 */
export const NextStep = ({ children }: PropsWithChildren) => (
  <View pointerEvents={useTouchable() ? 'auto' : 'none'}>{children}</View>
);
