import type { Href } from 'expo-router';
import { goBackOr } from './screens/goBackOr';
import { Pressable } from './Pressable';
import { Text } from './Text';
import { useTheme } from './theme';

interface BackNavProps {
  fallback?: Href;
  onPress?: () => void;
}

/** The back button that a screen puts at the left of its own header. */
export function BackNav({ fallback = '/(tabs)', onPress }: BackNavProps) {
  const { color, radii } = useTheme();
  return (
    <Pressable
      role="button"
      aria-label="Back"
      hitSlop={8}
      onPress={onPress ?? (() => goBackOr(fallback))}
      style={{
        width: 40,
        height: 40,
        borderRadius: radii.pill,
        backgroundColor: color.surfaceAlt,
        alignItems: 'center',
        justifyContent: 'center',
      }}
    >
      <Text allowFontScaling={false} style={{ fontSize: 22, lineHeight: 24 }}>
        ‹
      </Text>
    </Pressable>
  );
}
