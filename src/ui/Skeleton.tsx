import { type DimensionValue, type StyleProp, View, type ViewProps, type ViewStyle } from 'react-native';
import { Pulse } from '@/platform/Pulse';
import { useTheme } from './theme';

type BlockProps = { width?: DimensionValue; height?: number; radius?: number; style?: StyleProp<ViewStyle> };

/** Stands in for something that is still being loaded. */
export function Skeleton({ width = '100%', style, ...block }: BlockProps) {
  return (
    <SkeletonPulse style={[{ width }, style]}>
      <SkeletonBlock {...block} />
    </SkeletonPulse>
  );
}

export function SkeletonBlock({ width = '100%', height = 16, radius }: Omit<BlockProps, 'style'>) {
  const { color, radii } = useTheme();
  return <View style={{ width, height, borderRadius: radius ?? radii.sm, backgroundColor: color.skeleton }} />;
}

/** Around what is being waited for; one serves all that stands together. */
export const SkeletonPulse = (view: ViewProps) => (
  <Pulse aria-hidden duration={800} pingpong opacity={[0.5, 1]} {...view} />
);
