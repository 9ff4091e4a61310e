import { Pressable } from 'react-native';

import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

import { openProNavDrawer } from './drawerStore';

export function ProNavMenuButton() {
  const { color } = useTheme();
  return (
    <Pressable
      role="button"
      aria-label="Open navigation menu"
      accessibilityHint="Shows all tools and pages for your role"
      hitSlop={12}
      onPress={openProNavDrawer}
      style={({ pressed }) => ({
        width: 44,
        height: 44,
        borderRadius: 22,
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: color.surfaceAlt,
        opacity: pressed ? 0.75 : 1,
      })}
    >
      <Text aria-hidden allowFontScaling={false} style={{ fontSize: 20 }}>
        ☰
      </Text>
    </Pressable>
  );
}
