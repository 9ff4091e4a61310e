import { Image, Modal, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { openImage } from '@/components/consult/imaging/openImage';
import type { RadiologyImage } from '@/components/consult/imaging/radiologyResult';
import { useInView } from '@/core/data/useInView';
import { isSafeExternalHttpUrl } from '@/core/rules/links';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';
import { palette, spacing } from '@/ui/tokens';

interface ScanViewerProps {
  images: RadiologyImage[];
  place: number;
  onMove: (place: number) => void;
  onClose: () => void;
}

/** One scan on black, as large as the screen allows. */
export function ScanViewer({ images, place, onMove, onClose }: ScanViewerProps) {
  const { focused } = useInView();
  const { top, bottom } = useSafeAreaInsets();
  const image = images[place];
  const title = `Scan View (${place + 1}/${images.length})`;
  return (
    <Modal
      visible={focused}
      transparent
      statusBarTranslucent
      animationType="fade"
      onRequestClose={onClose}
      aria-label={title}
    >
      <View style={[styles.viewer, { paddingTop: top + spacing.base, paddingBottom: bottom + spacing.base }]}>
        <Row between>
          <Text variant="label" color={palette.white} role="heading" grow>
            {title}
          </Text>
          <SmallButtons variant="secondary" buttons={[{ label: 'Close', onPress: onClose }]} />
        </Row>
        <View style={styles.stage}>
          {image?.link && !image.isDicom ? (
            <Image source={{ uri: image.link }} resizeMode="contain" accessibilityLabel={title} style={styles.stage} />
          ) : (
            <Text color={palette.slate[300]} center>
              Preview unavailable
            </Text>
          )}
        </View>
        {!!image?.caption && (
          <Text color={palette.white} center>
            {image.caption}
          </Text>
        )}
        <Row center>
          <SmallButtons
            variant="secondary"
            buttons={[
              { label: '‹ Prev', disabled: place === 0, repeats: true, onPress: () => onMove(place - 1) },
              !!image &&
                isSafeExternalHttpUrl(image.link) && { label: 'Open Original', onPress: () => openImage(image) },
              {
                label: 'Next ›',
                disabled: place >= images.length - 1,
                repeats: true,
                onPress: () => onMove(place + 1),
              },
            ]}
          />
        </Row>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  viewer: { flex: 1, gap: spacing.md, paddingHorizontal: spacing.base, backgroundColor: palette.black },
  stage: { flex: 1, justifyContent: 'center' },
});
