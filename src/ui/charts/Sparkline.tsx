import { type StyleProp, View, type ViewStyle } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { chartWords, placesOf, smoothPath } from './chart';
import { useTheme } from '../theme';

export type SparklineProps = {
  data?: number[];
  width?: number;
  height?: number;
  color?: string;
  style?: StyleProp<ViewStyle>;
};

const INSET = 3;

export function Sparkline({ data = [], width = 120, height = 40, color, style }: SparklineProps) {
  const theme = useTheme();
  const ink = color ?? theme.color.primary;
  const frame = { x: INSET, y: INSET, width: width - 2 * INSET, height: height - 2 * INSET };
  const places = placesOf(data, frame);
  const last = places.at(-1);
  return (
    <View
      accessible
      role="img"
      aria-label={`Trend: ${chartWords(data.map((value) => ({ value })))}`}
      style={[{ width, height }, style]}
    >
      {last && (
        <Svg width={width} height={height}>
          <Path d={smoothPath(places)} stroke={ink} strokeWidth={2} strokeLinecap="round" fill="none" />
          <Circle cx={last.x} cy={last.y} r={3} fill={ink} />
        </Svg>
      )}
    </View>
  );
}
