import { Animated, StyleSheet, View } from 'react-native';

import { useLoop } from '@/ui/motion';

/** Says that what is shown is live. */
export function PulseDot({ color, size = 9 }: { color: string; size?: number }) {
  const beat = useLoop(1200);
  const circle = { width: size, height: size, borderRadius: size / 2, backgroundColor: color };
  const halo = {
    opacity: beat.interpolate({ inputRange: [0, 1], outputRange: [0.55, 0] }),
    transform: [{ scale: beat.interpolate({ inputRange: [0, 1], outputRange: [1, 2.6] }) }],
  };
  return (
    <View aria-hidden style={{ width: size, height: size }}>
      <Animated.View style={[StyleSheet.absoluteFill, circle, halo]} />
      <View style={circle} />
    </View>
  );
}
