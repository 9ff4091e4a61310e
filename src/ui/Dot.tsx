import { View } from 'react-native';

import { type Tone, toneColors, useTheme } from './theme';

/** A mark of colour. It is only seen: words beside it say the same. */
export function Dot({ tone, size = 8 }: { tone: Tone; size?: number }) {
  const { fg } = toneColors(useTheme(), tone);
  return <View aria-hidden style={{ width: size, height: size, borderRadius: size / 2, backgroundColor: fg }} />;
}
