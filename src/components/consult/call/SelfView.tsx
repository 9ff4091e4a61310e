import { type ReactNode, useState } from 'react';
import { Animated, PanResponder, StyleSheet } from 'react-native';

export const SELF_VIEW_WIDTH = 108;

/** The doctor's own picture, which stays wherever it is dragged. */
export function SelfView({ children }: { children: ReactNode }) {
  const [{ place, drag }] = useState(draggable);
  return (
    <Animated.View {...drag.panHandlers} style={[styles.frame, { transform: place.getTranslateTransform() }]}>
      {children}
    </Animated.View>
  );
}

function draggable() {
  const place = new Animated.ValueXY();
  const drag = PanResponder.create({
    onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.abs(dx) > 4 || Math.abs(dy) > 4,
    onPanResponderMove: (_, { dx, dy }) => place.setValue({ x: dx, y: dy }),
    onPanResponderRelease: () => place.extractOffset(),
    onPanResponderTerminate: () => place.extractOffset(),
  });
  return { place, drag };
}

const styles = StyleSheet.create({
  frame: {
    position: 'absolute',
    top: 72,
    right: 12,
    width: SELF_VIEW_WIDTH,
    height: 156,
    borderRadius: 12,
    overflow: 'hidden',
  },
});
