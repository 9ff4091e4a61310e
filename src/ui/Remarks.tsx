import { StyleSheet, View } from 'react-native';

import { Text } from './Text';
import type { Tone } from './theme';
import { spacing } from './tokens';

/** Muted unless it has a tone; nothing for what doesn't apply. */
export type Remark = string | { text: string; tone: Tone; strong?: boolean } | false | 0 | undefined;

/** Short facts in small print, side by side. One that doesn't fit goes to the next line whole. */
export function Remarks({ of }: { of: readonly Remark[] }) {
  const remarks = of.flatMap((remark) => remark || []).map((one) => (typeof one === 'string' ? { text: one } : one));
  if (!remarks.length) return null;
  return (
    <View style={styles.row}>
      {remarks.map(({ text, ...look }, place) => (
        <Text key={place} variant="caption" muted {...look} style={styles.remark}>
          {text}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.base, rowGap: 2 },
  remark: { flexShrink: 1 },
});
