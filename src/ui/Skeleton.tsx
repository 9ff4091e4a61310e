import { Animated, type DimensionValue, type StyleProp, View, type ViewStyle } from 'react-native';
import { useLoop } from './motion';
import { useTheme } from './theme';

type BlockProps = { width?: DimensionValue; height?: number; radius?: number; style?: StyleProp<ViewStyle> };

/** Stands in for something that is still being loaded. */
export function Skeleton({ width = '100%', style, ...block }: BlockProps) {
  return (
    <Animated.View aria-hidden style={[{ width, opacity: usePulse() }, style]}>
      <SkeletonBlock {...block} />
    </Animated.View>
  );
}

export function SkeletonBlock({ width = '100%', height = 16, radius }: Omit<BlockProps, 'style'>) {
  const { color, radii } = useTheme();
  return <View style={{ width, height, borderRadius: radius ?? radii.sm, backgroundColor: color.skeleton }} />;
}

/** The opacity of what is being waited for; one pulse serves all that stands together. */
export const usePulse = () =>
  useLoop(800, { pingpong: true }).interpolate({ inputRange: [0, 1], outputRange: [0.5, 1] });
