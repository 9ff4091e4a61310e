import { View } from 'react-native';

import { Text } from './Text';
import { useTheme } from './theme';

export interface StatItem {
  label: string;
  value: string | number;
}

export function StatChips({ items }: { items: StatItem[] }) {
  const { color, radii, fontFamily } = useTheme();
  const chip = { backgroundColor: color.surfaceAlt, borderRadius: radii.md, paddingVertical: 7, paddingHorizontal: 11 };
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
      {items.map(({ label, value }, place) => (
        <View key={place} style={[chip, { flexDirection: 'row', flexWrap: 'wrap', columnGap: 6, maxWidth: '100%' }]}>
          <Text variant="caption" muted>
            {label}
          </Text>
          <Text variant="caption" style={{ fontFamily: fontFamily.bold }}>
            {value}
          </Text>
        </View>
      ))}
    </View>
  );
}
