import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg from 'react-native-svg';
import { type ChartPoint, chartWords } from './chart';
import { Text } from '../Text';

export type ChartProps = {
  data?: ChartPoint[];
  height?: number;
  color?: string;
  style?: StyleProp<ViewStyle>;
};

type ChartFrameProps = {
  data: ChartPoint[];
  height: number;
  style?: StyleProp<ViewStyle>;
  /** Draws on a plane of the given width, in points. */
  draw: (width: number) => ReactNode;
  /** Stands in the room that the drawing leaves below its baseline. */
  labels?: (width: number) => ReactNode;
};

/** What all charts share: the full width, words for those who don't see them, and a word when there is nothing. */
export function ChartFrame({ data, height, style, draw, labels }: ChartFrameProps) {
  const [width, setWidth] = useState(320);
  return (
    <View
      accessible
      role="img"
      aria-label={chartWords(data)}
      onLayout={({ nativeEvent }) => setWidth(Math.round(nativeEvent.layout.width) || 320)}
      style={style}
    >
      {data.length === 0 ? (
        <View style={[styles.empty, { height }]}>
          <Text variant="caption" muted>
            No data
          </Text>
        </View>
      ) : (
        <>
          <Svg width="100%" height={height} viewBox={`0 0 ${width} ${height}`} preserveAspectRatio="none">
            {draw(width)}
          </Svg>
          <View style={styles.labels}>{labels?.(width)}</View>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  empty: { alignItems: 'center', justifyContent: 'center' },
  labels: { flexDirection: 'row', marginTop: -18 },
});
