import { useEffect } from 'react';
import { Animated, Easing, useAnimatedValue, type ViewProps } from 'react-native';

import { motion } from '@/platform/motion';

type Span = readonly [from: number, to: number];

export interface PulseProps extends ViewProps {
  /** Milliseconds from the first look to the second. */
  duration: number;
  /** Go back the same way instead of starting over. */
  pingpong?: boolean;
  /** Waited before every round. */
  delay?: number;
  opacity: Span;
  scale?: Span;
  translateY?: Span;
}

/** A view that goes from one look to another again and again, for as long as it is there. */
export function Pulse(props: PulseProps) {
  const { duration, pingpong = false, delay = 0, opacity, scale = [1, 1], translateY = [0, 0], style, ...view } = props;
  const phase = useAnimatedValue(0);
  useEffect(() => {
    if (motion.reduced()) return;
    const easing = pingpong ? Easing.inOut(Easing.quad) : Easing.out(Easing.quad);
    // A list draws its next rows once all interactions have ended, which this never does.
    const run = (toValue: number, wait = 0) =>
      Animated.timing(phase, { toValue, duration, delay: wait, easing, useNativeDriver: true, isInteraction: false });
    const round = [run(1, delay), ...(pingpong ? [run(0)] : [])];
    const loop = Animated.loop(Animated.sequence(round));
    loop.start();
    return () => loop.stop();
  }, [phase, duration, pingpong, delay]);

  const between = ([from, to]: Span) => phase.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  const transform = [{ translateY: between(translateY) }, { scale: between(scale) }];
  return <Animated.View {...view} style={[style, { opacity: between(opacity), transform }]} />;
}
