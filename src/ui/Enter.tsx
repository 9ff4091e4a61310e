import type { ReactNode } from 'react';
import { Animated, type StyleProp, type ViewStyle } from 'react-native';

import { useEnter } from './motion';

interface EnterProps {
  /** Its place among the blocks of a screen, which come in one after the other. */
  index?: number;
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}

export function Enter({ index = 0, children, style }: EnterProps) {
  const entrance = useEnter({ delay: 55 * index, duration: 420 });
  return <Animated.View style={[style, entrance]}>{children}</Animated.View>;
}
