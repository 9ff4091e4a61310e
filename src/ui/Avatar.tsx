import { Image, type StyleProp, View, type ViewStyle } from 'react-native';
import { Text } from './Text';
import { type Tone, toneColors, useTheme } from './theme';

export type AvatarProps = {
  name?: string | null;
  /** The address of a photo, shown in place of the initials. */
  uri?: string | null;
  size?: number;
  tone?: Tone;
  style?: StyleProp<ViewStyle>;
};

export function Avatar({ name, uri, size = 44, tone = 'primary', style }: AvatarProps) {
  const theme = useTheme();
  const { bg, fg } = toneColors(theme, tone);
  return (
    <View
      role="img"
      aria-label={name ?? undefined}
      style={[
        { width: size, height: size, borderRadius: size / 2, overflow: 'hidden', backgroundColor: bg },
        { alignItems: 'center', justifyContent: 'center' },
        style,
      ]}
    >
      {uri ? (
        <Image source={{ uri }} style={{ width: size, height: size }} />
      ) : (
        <Text allowFontScaling={false} color={fg} style={{ fontFamily: theme.fontFamily.bold, fontSize: size * 0.38 }}>
          {initials(name)}
        </Text>
      )}
    </View>
  );
}

function initials(name: string | null | undefined): string {
  const pieces = (name ?? '')
    .split(/\s+/)
    .filter(Boolean)
    .map((piece) => Array.from(piece));
  const [first, last] = [pieces[0], pieces.at(-1)];
  if (!first || !last) return '?';
  const letters = pieces.length === 1 ? first.slice(0, 2) : [first[0], last[0]];
  return letters.join('').toUpperCase();
}
