import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { atLeast } from './atLeast';
import { Field } from './fields/Field';
import { longestWord } from './fitLine';
import { Stack } from './Stack';
import { Text } from './Text';
import type { Tone } from './theme';
import { spacing } from './tokens';

export type Fact = readonly [label: string, value: ReactNode, tone?: Tone];

interface FactsProps {
  facts: readonly Fact[];
  /** Each value under its name, for long ones; else beside it. */
  stacked?: boolean;
}

/** What is known of a record, by name. What isn't known takes no line; a 0 is known. */
export function Facts({ facts, stacked = false }: FactsProps) {
  const { fontScale } = useWindowDimensions();
  const known = facts.filter(([, value]) => value === 0 || Boolean(value));
  if (!known.length) return null;
  return (
    <Stack gap={stacked ? 'md' : 'sm'}>
      {known.map(([label, value, tone], place) =>
        stacked ? (
          <Field key={place} label={label} value={value} tone={tone} />
        ) : (
          <View key={place} style={styles.line}>
            <Text variant="label" muted style={styles.label}>
              {label}
            </Text>
            {typeof value === 'object' ? (
              value
            ) : (
              <Text variant="label" tone={tone} style={[styles.value, atLeast(roomFor(value) * fontScale)]}>
                {value}
              </Text>
            )}
          </View>
        ),
      )}
    </Stack>
  );
}

/** The width in which no word of a value breaks, such as a phone number: a value that lacks it goes below its name. */
const roomFor = (value: ReactNode) => 9 * longestWord(String(value)).length;

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    columnGap: spacing.base,
  },
  label: { maxWidth: '60%' },
  value: { textAlign: 'right' },
});
