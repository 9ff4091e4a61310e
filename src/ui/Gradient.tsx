import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

type Point = { x: number; y: number };

export type GradientProps = {
  /** From the top left to the bottom right unless `start` and `end`, fractions of the box, say otherwise. */
  colors: readonly string[];
  start?: Point;
  end?: Point;
  /** Where each colour stands on the way, from 0 to 1. */
  locations?: readonly number[];
  radius?: number;
  style?: StyleProp<ViewStyle>;
  pointerEvents?: ViewStyle['pointerEvents'];
  children?: ReactNode;
};

export function Gradient(props: GradientProps) {
  const { colors, start = { x: 0, y: 0 }, end = { x: 1, y: 1 }, locations, radius, style, pointerEvents } = props;
  const [first = '#000000', second = first, ...others] = colors;
  const [from, to, ...further] = locations ?? [];
  return (
    <LinearGradient
      colors={[first, second, ...others]}
      locations={from === undefined || to === undefined ? undefined : [from, to, ...further]}
      start={start}
      end={end}
      style={[
        style,
        radius !== undefined && { borderRadius: radius, overflow: 'hidden' },
        pointerEvents && { pointerEvents },
      ]}
    >
      {props.children}
    </LinearGradient>
  );
}
