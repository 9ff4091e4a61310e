import { useRef, useState } from 'react';
import { Modal, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';

import { CameraPreview } from '@/components/shared/CameraPreview';
import { useInView } from '@/core/data/useInView';
import type { Shutter } from '@/platform/camera';
import { Button } from '@/ui/Button';
import { Chip } from '@/ui/Chip';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';
import { ModalToastHost } from '@/ui/ToastProvider';
import { palette, radii, spacing } from '@/ui/tokens';

interface BillCameraProps {
  busy: boolean;
  onSnap: (shutter: Shutter | null) => void;
  onClose: () => void;
}

/** The whole screen for the camera, since a bill is a full page of small print. */
export function BillCamera({ busy, onSnap, onClose }: BillCameraProps) {
  const shutter = useRef<Shutter>(null);
  const [isLit, setLit] = useState(false);
  const { focused } = useInView();
  return (
    <Modal visible={focused} statusBarTranslucent onRequestClose={onClose} aria-label="Snap Bill of Supply">
      <CameraPreview
        ref={shutter}
        height="fill"
        torch={isLit}
        onError={(message) => toast.error(message || 'Camera capture is not ready')}
      >
        <SafeAreaView style={styles.layer}>
          <Row between>
            <Chip label="✕ Close" onPress={onClose} />
            <Chip label={isLit ? '⚡ ON' : '⚡ Torch'} selected={isLit} onPress={() => setLit(!isLit)} />
          </Row>
          <Text variant="label" role="heading" center color={palette.white} style={styles.words}>
            Snap Bill of Supply
          </Text>
          <View style={styles.frame} />
          <Text variant="caption" center color={palette.white} style={styles.words}>
            Fit the entire purchase bill / waybill inside the frame
          </Text>
          <Button label="📸 Capture & Extract Stock" size="lg" loading={busy} onPress={() => onSnap(shutter.current)} />
        </SafeAreaView>
      </CameraPreview>
      <ModalToastHost />
    </Modal>
  );
}

const styles = StyleSheet.create({
  layer: { flex: 1, gap: spacing.sm, padding: spacing.base },
  frame: { flex: 1, borderWidth: 3, borderColor: palette.primary[400], borderRadius: radii.lg },
  words: { backgroundColor: 'rgba(0, 0, 0, 0.6)', borderRadius: radii.md, padding: spacing.sm },
});
