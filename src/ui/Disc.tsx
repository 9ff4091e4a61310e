import { View } from 'react-native';

import { Text } from './Text';
import { type Tone, toneColors, useTheme } from './theme';

interface DiscProps {
  /** An emoji, a tick or a step's number. */
  mark: string | number;
  /** What a screen reader calls it; without one it is only seen. */
  label?: string;
  size?: number;
  /** Its soft colour; the brand's own, solid, unless given. */
  tone?: Tone;
}

/** A mark on a round ground, before the words that it belongs to. */
export function Disc({ mark, label, size = 28, tone }: DiscProps) {
  const theme = useTheme();
  const { bg, fg } = tone ? toneColors(theme, tone) : { bg: theme.color.primary, fg: theme.color.onPrimary };
  return (
    <View
      role="img"
      aria-label={label}
      aria-hidden={!label}
      style={[
        { width: size, height: size, borderRadius: size / 2, backgroundColor: bg },
        { alignItems: 'center', justifyContent: 'center' },
      ]}
    >
      <Text variant={size > 28 ? 'body' : 'label'} color={fg} allowFontScaling={false}>
        {mark}
      </Text>
    </View>
  );
}
