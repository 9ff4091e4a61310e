import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { motion } from '@/platform/motion';

const useNativeDriver = motion.nativeDriver;

export function useAnimatedValue(initial: number): Animated.Value {
  const [value] = useState(() => new Animated.Value(initial));
  return value;
}

/** Moves a value by a spring, or at once where the device was asked for less movement. */
export function springTo(value: Animated.Value, toValue: number, { speed = 14, bounciness = 6 } = {}) {
  if (motion.reduced()) return value.setValue(toValue);
  Animated.spring(value, { toValue, speed, bounciness, useNativeDriver }).start();
}

type Enter = {
  delay?: number;
  /** How far below its place the content starts; negative: above. */
  distance?: number;
  /** Milliseconds of an even entrance. Without it a spring brings the content in. */
  duration?: number;
};

/** The one way in which things come in. Give the view a new `key` to let it enter again. */
export function useEnter({ delay = 0, distance = 16, duration }: Enter = {}) {
  const still = motion.reduced();
  const shown = useAnimatedValue(still ? 1 : 0);
  useEffect(() => {
    if (still) return;
    const entrance = duration
      ? Animated.timing(shown, { toValue: 1, duration, delay, easing: Easing.out(Easing.cubic), useNativeDriver })
      : Animated.spring(shown, { toValue: 1, speed: 14, bounciness: 6, delay, useNativeDriver });
    entrance.start();
    return () => entrance.stop();
  }, [shown, still, delay, duration]);
  return {
    opacity: shown,
    transform: [{ translateY: shown.interpolate({ inputRange: [0, 1], outputRange: [distance, 0] }) }],
  };
}
