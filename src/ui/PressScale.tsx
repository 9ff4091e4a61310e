import type { ReactNode } from 'react';
import { Animated, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { springTo, useAnimatedValue } from './motion';
import { Pressable, type PressableProps } from './Pressable';

export type PressScaleProps = Omit<PressableProps, 'children' | 'style' | 'onPressIn' | 'onPressOut'> & {
  children?: ReactNode;
  /** The scale while held. */
  to?: number;
  /** The opacity while held. */
  dim?: number;
  bounciness?: number;
  /** The look of what is pressed. */
  style?: StyleProp<ViewStyle>;
  /** Its place among its neighbours: size, margins, alignment. */
  frameStyle?: StyleProp<ViewStyle>;
};

/** Everything in the kit that gives way under the finger. */
export function PressScale({ to = 0.97, dim = 1, bounciness = 6, style, frameStyle, ...pressable }: PressScaleProps) {
  const scale = useAnimatedValue(1);
  const opacity = scale.interpolate({ inputRange: [to, 1], outputRange: [dim, 1], extrapolate: 'clamp' });
  return (
    <Animated.View style={[frameStyle, { transform: [{ scale }] }, dim < 1 && { opacity }]}>
      <Pressable
        role="button"
        {...pressable}
        onPressIn={() => springTo(scale, to, { speed: 40, bounciness: 0 })}
        onPressOut={() => springTo(scale, 1, { speed: 40, bounciness })}
        style={[styles.fill, style]}
      />
    </Animated.View>
  );
}

const styles = StyleSheet.create({ fill: { flexGrow: 1 } });
