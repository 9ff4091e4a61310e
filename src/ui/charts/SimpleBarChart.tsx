import { Rect } from 'react-native-svg';
import { ChartFrame, type ChartProps } from './ChartFrame';
import { Text } from '../Text';
import { useTheme } from '../theme';

export function SimpleBarChart({ data = [], height = 160, color, style }: ChartProps) {
  const theme = useTheme();
  const baseline = height - 22;
  const top = Math.max(1, ...data.map(({ value }) => value));
  return (
    <ChartFrame
      data={data}
      height={height}
      style={style}
      draw={(width) => {
        const slot = width / data.length;
        const bar = Math.min(0.55 * slot, 36);
        return data.map((point, index) => {
          const tall = (point.value / top) * baseline;
          return (
            <Rect
              key={index}
              x={(index + 0.5) * slot - bar / 2}
              y={baseline - tall}
              width={bar}
              height={Math.max(2, tall)}
              rx={6}
              fill={point.color ?? color ?? theme.color.primary}
              opacity={0.9}
            />
          );
        });
      }}
      labels={() =>
        data.map(({ label }, index) => (
          <Text key={index} variant="caption" subtle center numberOfLines={1} style={{ flex: 1, fontSize: 10 }}>
            {label}
          </Text>
        ))
      }
    />
  );
}
