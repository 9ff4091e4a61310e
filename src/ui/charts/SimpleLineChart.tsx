import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import { Circle, Defs, Line, LinearGradient, Path, Stop } from 'react-native-svg';
import { type ChartPoint, placesOf, smoothPath } from './chart';
import { ChartFrame, type ChartProps } from './ChartFrame';
import { Text } from '../Text';
import { useTheme } from '../theme';

export type SimpleLineChartProps = ChartProps & {
  showArea?: boolean;
  showDots?: boolean;
  /** For values that never come near 0: what the scale around them spans at least. */
  leastSpan?: number;
};

export function SimpleLineChart({ data = [], height = 160, style, ...look }: SimpleLineChartProps) {
  return (
    <ChartFrame
      data={data}
      height={height}
      style={style}
      draw={(width) => <Trend {...look} data={data} width={width} height={height} />}
      labels={(width) => <Labels data={data} width={width} />}
    />
  );
}

/** As many labels as there is room for: every one of them, or every second, third ... */
function Labels({ data, width }: { data: ChartPoint[]; width: number }) {
  const needed = data.reduce((sum, { label = '' }) => sum + label.length * 6 + 6, 0);
  const step = Math.ceil(needed / width);
  return (
    <View style={styles.labels}>
      {data.map(({ label }, index) => (
        <Text key={index} variant="caption" subtle numberOfLines={1} style={styles.label}>
          {index % step === 0 && label}
        </Text>
      ))}
    </View>
  );
}

type TrendProps = Omit<SimpleLineChartProps, 'style'> & { data: ChartPoint[]; width: number; height: number };

function Trend({ data, width, height, color, showArea = true, showDots = true, leastSpan }: TrendProps) {
  const theme = useTheme();
  const shade = useId();
  const ink = color ?? theme.color.primary;
  const baseline = height - 24;
  const values = data.map(({ value }) => value);
  const places = placesOf(values, { x: 8, y: 8, width: width - 16, height: baseline - 16 }, leastSpan);
  const line = smoothPath(places);
  return (
    <>
      <Defs>
        <LinearGradient id={shade} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor={ink} stopOpacity={0.22} />
          <Stop offset="1" stopColor={ink} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      {[0.25, 0.5, 0.75].map((part) => (
        <Line
          key={part}
          x1={0}
          x2={width}
          y1={part * baseline}
          y2={part * baseline}
          stroke={theme.color.border}
          strokeDasharray={[4, 6]}
        />
      ))}
      {showArea && places.length > 1 && (
        <Path d={`${line} L${places.at(-1)?.x} ${baseline} L${places[0]?.x} ${baseline} Z`} fill={`url(#${shade})`} />
      )}
      <Path d={line} stroke={ink} strokeWidth={2.5} strokeLinecap="round" strokeLinejoin="round" fill="none" />
      {showDots &&
        places.map(({ x, y }) => (
          <Circle key={x} cx={x} cy={y} r={3} fill={theme.color.surface} stroke={ink} strokeWidth={2} />
        ))}
    </>
  );
}

const styles = StyleSheet.create({
  labels: { flex: 1, flexDirection: 'row', justifyContent: 'space-between' },
  label: { fontSize: 10 },
});
