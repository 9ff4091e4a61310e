import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { Animated, type StyleProp, type ViewStyle } from 'react-native';
import { motion } from '@/platform/motion';
import { useAnimatedValue } from './motion';

type TransientProps = {
  children: ReactNode;
  /** How long it stays, in milliseconds. */
  duration: number;
  /** How far above its place it starts. */
  shift: number;
  onGone: () => void;
  style?: StyleProp<ViewStyle>;
};

/** Drops in from above, stays for its time and fades. Its `key` is what it tells of, so that news starts afresh. */
export function Transient({ children, duration, shift, onGone, style }: TransientProps) {
  const shown = useAnimatedValue(0);
  const gone = useEffectEvent(onGone);
  useEffect(() => {
    const useNativeDriver = motion.nativeDriver;
    Animated.spring(shown, { toValue: 1, speed: 14, bounciness: 6, useNativeDriver }).start();
    const timer = setTimeout(() => {
      const exit = Animated.timing(shown, { toValue: 0, duration: 200, useNativeDriver });
      exit.start(({ finished }) => finished && gone());
    }, duration);
    return () => {
      clearTimeout(timer);
      shown.stopAnimation();
    };
  }, [shown, duration]);

  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [motion.reduced() ? 0 : -shift, 0] });
  return (
    <Animated.View pointerEvents="box-none" style={[style, { opacity: shown, transform: [{ translateY }] }]}>
      {children}
    </Animated.View>
  );
}
