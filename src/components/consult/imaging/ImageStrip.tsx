import { View } from 'react-native';

import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Picture } from '@/ui/Picture';
import { Strip } from '@/ui/Strip';
import { Text } from '@/ui/Text';

import { openImage } from './openImage';
import type { RadiologyImage } from './radiologyResult';

const SIDE = 128;

/** A report's pictures and files, each of which opens in the in-app browser. */
export const ImageStrip = ({ images }: { images: RadiologyImage[] }) => (
  <Strip>
    {images.map((image, place) => (
      <Tile key={place} image={image} name={image.caption ?? image.fileName ?? `Image ${place + 1}`} />
    ))}
  </Strip>
);

function Tile({ image, name }: { image: RadiologyImage; name: string }) {
  const { link = '', fileType } = image;
  const isPicture = !!link && !fileType?.toLowerCase().includes('pdf');
  return (
    <Card elevation="none" padding={8} gap="xs" onPress={() => void openImage(image)}>
      <View aria-hidden={isPicture} style={{ width: SIDE, height: SIDE, justifyContent: 'center' }}>
        {isPicture ? (
          <Picture uri={link} label={name} height={SIDE} shape="square" />
        ) : (
          <Caption center text={fileType ?? 'Study File'} />
        )}
      </View>
      <Text variant="caption" numberOfLines={1} style={{ width: SIDE }}>
        {name}
      </Text>
      <Caption tone="primary" text="Tap to view ›" />
    </Card>
  );
}
