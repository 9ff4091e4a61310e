import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { longestWord } from './fitLine';
import { MetricCard, type MetricCardProps } from './MetricCard';
import { spacing } from './tokens';
import { useIsRoomy, useIsWide } from './useCentred';

export interface Tile extends Pick<MetricCardProps, 'label' | 'hint' | 'icon' | 'tone' | 'trend' | 'onPress'> {
  /** Nothing, and so a dash, until the first answer is in: a 0 would be taken for a count. */
  value: string | number | null | undefined;
  /** The tone while the value is above 0: a warning of nothing is none. */
  alarm?: MetricCardProps['tone'];
}

/** A few figures at a glance: two or three in a line on a phone, all of them on a tablet. */
export function Tiles({ tiles }: { tiles: readonly (Tile | false)[] }) {
  const shown = tiles.filter((tile) => tile !== false);
  const isWide = useIsWide();
  const isRoomy = useIsRoomy();
  const { fontScale } = useWindowDimensions();
  const areShort = shown.every(({ value }) => String(value ?? '').length < 5);
  const usual = !isWide && areShort && shown.length % 3 === 0 ? 96 : 140;
  const least = Math.max(usual, ...shown.map(({ label }) => unbrokenWidth(label, fontScale)));
  const [width, setWidth] = useState(0);
  const size = { flexBasis: evenWidth(width, least, shown.length) };
  return (
    <View style={styles.tiles} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      {shown.map(({ value, alarm, tone, ...tile }) => (
        <MetricCard
          {...tile}
          key={tile.label}
          value={value ?? '—'}
          tone={alarm ? (Number(value) > 0 ? alarm : (tone ?? 'neutral')) : tone}
          dense={!isRoomy}
          style={[styles.tile, size]}
        />
      ))}
    </View>
  );
}

/** About what a tile needs, with its padding, so that no word of its label breaks. */
const unbrokenWidth = (label: string, fontScale: number) => longestWord(label).length * 7 * fontScale + 26;

/** Spreads the tiles evenly over the lines that they need: four go two and two, not three and one. */
function evenWidth(width: number, least: number, count: number): number {
  const room = width + spacing.md;
  const fitting = Math.floor(room / (least + spacing.md));
  if (fitting < 3 || fitting >= count) return least;
  const perLine = Math.ceil(count / Math.ceil(count / fitting));
  return Math.max(least, Math.floor(room / perLine) - spacing.md - 1);
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.md, rowGap: spacing.sm },
  tile: { flexGrow: 1, flexShrink: 1, minWidth: 0 },
});
