import type { ReactNode } from 'react';

import { Stack } from '../Stack';
import { Text } from '../Text';
import type { Tone } from '../theme';

/** A value under its name. */
export function Field({ label, value, tone }: { label: string; value: ReactNode; tone?: Tone }) {
  const isText = typeof value === 'string' || typeof value === 'number';
  return (
    <Stack gap="xs">
      <Text variant="caption" muted style={{ textTransform: 'uppercase', letterSpacing: 0.4 }}>
        {label}
      </Text>
      {isText ? <Text tone={tone}>{value}</Text> : value}
    </Stack>
  );
}
