import { Image } from 'react-native';

import { type Tone, toneColors, useTheme } from './theme';

interface PictureProps {
  uri: string;
  /** What it shows, for who listens. */
  label: string;
  height?: number;
  /** As wide as its place unless it is a square or a circle. */
  shape?: 'wide' | 'square' | 'round';
  /** A rim in that colour. */
  tone?: Tone;
}

/** A photo that was taken or sent. */
export function Picture({ uri, label, height = 150, shape = 'wide', tone }: PictureProps) {
  const theme = useTheme();
  const { color, radii } = theme;
  return (
    <Image
      source={{ uri }}
      accessibilityLabel={label}
      resizeMode="cover"
      style={{
        height,
        width: shape === 'wide' ? '100%' : height,
        borderRadius: shape === 'round' ? radii.full : radii.md,
        backgroundColor: color.surfaceAlt,
        ...(tone && { borderWidth: 3, borderColor: toneColors(theme, tone).fg }),
      }}
    />
  );
}
