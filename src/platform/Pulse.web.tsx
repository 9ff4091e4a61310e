import { useEffect, useRef } from 'react';
import { View } from 'react-native';

import { motion } from '@/platform/motion';
import type { PulseProps } from './Pulse';

/** Moved by the browser itself: `Animated` would draw it through React for every frame, without end. */
export function Pulse(props: PulseProps) {
  const { duration, pingpong = false, delay = 0, opacity, scale = [1, 1], translateY = [0, 0], style, ...view } = props;
  const ref = useRef<View>(null);
  const look = (at: 0 | 1) => ({
    opacity: opacity[at],
    transform: `translateY(${translateY[at]}px) scale(${scale[at]})`,
  });
  const [first, second] = [look(0), look(1)];
  useEffect(() => {
    if (motion.reduced()) return;
    // The browser's own `delay` comes before the first round alone.
    const round = delay + duration * (pingpong ? 2 : 1);
    const easing = pingpong ? 'ease-in-out' : 'cubic-bezier(0.33, 0.67, 0.67, 1)';
    // Before the one and after the other it is as its style has it: the first look.
    const frames = [
      { ...first, offset: delay / round, easing },
      { ...second, offset: (delay + duration) / round, easing },
    ];
    const element = ref.current as unknown as HTMLElement;
    const loop = element.animate(frames, { duration: round, iterations: Infinity });
    return () => loop.cancel();
  }, [first, second, duration, pingpong, delay]);
  return <View {...view} ref={ref} style={[style, first]} />;
}
