import { View } from 'react-native';

import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

/** To be written down: the server shows them once, and the app keeps none. */
export function RecoveryCodes({ codes }: { codes: string[] }) {
  const { color, radii, fontFamily } = useTheme();
  return (
    <View
      role="list"
      style={{
        padding: 16,
        gap: 6,
        borderWidth: 1,
        borderRadius: radii.md,
        borderColor: color.border,
        backgroundColor: color.surfaceAlt,
      }}
    >
      {codes.map((code) => (
        <Text key={code} role="listitem" center style={{ fontFamily: fontFamily.semibold, letterSpacing: 1 }}>
          {code}
        </Text>
      ))}
    </View>
  );
}
