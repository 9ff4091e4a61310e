import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Field } from './Field';
import { Row } from './Row';
import { Stack } from './Stack';
import { Text } from './Text';
import type { Tone } from './theme';

export type Fact = readonly [label: string, value: ReactNode, tone?: Tone];

interface FactsProps {
  facts: readonly Fact[];
  /** Each value under its name, for long ones; else beside it. */
  stacked?: boolean;
}

/** What is known of a record, by name. What isn't known takes no line; a 0 is known. */
export function Facts({ facts, stacked = false }: FactsProps) {
  const known = facts.filter(([, value]) => value === 0 || Boolean(value));
  if (!known.length) return null;
  return (
    <Stack gap={stacked ? 'md' : 'sm'}>
      {known.map(([label, value, tone], place) =>
        stacked ? (
          <Field key={place} label={label} value={value} tone={tone} />
        ) : (
          <Row key={place} between gap="base" align="start">
            <Text variant="label" muted style={styles.label}>
              {label}
            </Text>
            {typeof value === 'object' ? (
              value
            ) : (
              <Text variant="label" tone={tone} style={styles.value}>
                {value}
              </Text>
            )}
          </Row>
        ),
      )}
    </Stack>
  );
}

const styles = StyleSheet.create({
  label: { maxWidth: '60%' },
  value: { flex: 1, minWidth: 0, textAlign: 'right' },
});
