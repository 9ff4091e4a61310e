import type { ReactNode } from 'react';
import { View } from 'react-native';

import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

/** A value under its name. */
export function Field({ label, value, valueColor }: { label: string; value: ReactNode; valueColor?: string }) {
  const { color } = useTheme();
  const isText = typeof value === 'string' || typeof value === 'number';
  return (
    <View style={{ gap: 3 }}>
      <Text variant="caption" muted style={{ textTransform: 'uppercase', letterSpacing: 0.4 }}>
        {label}
      </Text>
      {isText ? <Text color={valueColor ?? color.text}>{value}</Text> : value}
    </View>
  );
}
