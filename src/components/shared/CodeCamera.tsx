import { type ReactNode, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useInView } from '@/core/data/useInView';
import { openSystemSettings } from '@/platform/systemSettings';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Pressable } from '@/ui/Pressable';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { palette, radii, spacing } from '@/ui/tokens';

import { CameraPreview, type CameraPreviewProps } from './CameraPreview';
import { useCamera } from './useCamera';

interface CodeCameraProps extends Omit<CameraPreviewProps, 'torch' | 'onError'> {
  /** Under the frame: what to aim at. */
  caption: string;
  hasTorch?: boolean;
  /** Why there is no picture: no permission, no camera. */
  denied: string;
  absent?: string;
  /** Given, it is said in place of the picture, whatever the camera could do. */
  off?: string | false;
  /** Said with each of those: the other way, such as typing the code. */
  otherWay?: string;
  /** At the foot of the picture, such as a shutter. */
  children?: ReactNode;
}

/** Reads codes with the camera, or says why it can't and what would help. A typed field belongs beside it. */
export function CodeCamera(props: CodeCameraProps) {
  const { caption, hasTorch, denied, absent = ABSENT, off, otherWay, children, ...preview } = props;
  const { state, ask } = useCamera();
  const { focused } = useInView();
  const [failure, setFailure] = useState<string>();
  const [isLit, setLit] = useState(false);
  if (isLit && !focused) setLit(false);
  // Whoever comes back may find it working.
  if (failure && !focused) setFailure(undefined);

  if (state === 'checking') {
    return (
      <NoPicture text="Checking camera…">
        <ActivityIndicator aria-hidden />
      </NoPicture>
    );
  }
  if (off || failure || state !== 'granted') {
    return (
      <NoPicture emoji="📷" text={off || failure || (state === 'absent' ? absent : denied)} note={otherWay}>
        {state === 'askable' && <Button label="Enable camera" fullWidth={false} onPress={() => void ask()} />}
        {state === 'blocked' && <Button label="Open settings" fullWidth={false} onPress={openSettings} />}
      </NoPicture>
    );
  }
  return (
    <CameraPreview height={300} {...preview} torch={isLit} onError={(message) => setFailure(message || FAILED)}>
      <View style={styles.layer}>
        <View style={styles.frame} />
        <Text variant="label" center color={palette.white} aria-live="polite" style={styles.caption}>
          {caption}
        </Text>
        {children}
      </View>
      {hasTorch && (
        <Pressable
          role="switch"
          aria-label="Toggle torch"
          aria-checked={isLit}
          onPress={() => setLit(!isLit)}
          style={[styles.torch, isLit && { backgroundColor: palette.warning }]}
        >
          <Text aria-hidden>🔦</Text>
        </Pressable>
      )}
    </CameraPreview>
  );
}

const ABSENT = 'A camera is not available in this environment.';
const FAILED = 'Camera preview could not start.';

const openSettings = () => void openSystemSettings().catch(() => {});

interface NoPictureProps {
  emoji?: string;
  text: string;
  note?: string;
  children: ReactNode;
}

const NoPicture = ({ emoji, text, note, children }: NoPictureProps) => (
  <Card>
    <Stack align="center" top="md" bottom="md">
      {!!emoji && (
        <Text variant="display" aria-hidden>
          {emoji}
        </Text>
      )}
      <Text center>{text}</Text>
      {children}
      {!!note && <Caption center text={note} />}
    </Stack>
  </Card>
);

/** Over a camera's picture, which is no lighter in the light theme. */
const SHADE = 'rgba(0, 0, 0, 0.6)';

const styles = StyleSheet.create({
  layer: { flex: 1, alignItems: 'center', gap: spacing.sm, padding: spacing.base },
  frame: {
    flex: 1,
    width: '68%',
    maxWidth: 320,
    borderWidth: 3,
    borderColor: palette.primary[400],
    borderRadius: radii.lg,
  },
  caption: { backgroundColor: SHADE, borderRadius: radii.md, paddingHorizontal: spacing.md, paddingVertical: 6 },
  torch: {
    position: 'absolute',
    top: spacing.sm,
    right: spacing.sm,
    width: 44,
    height: 44,
    borderRadius: radii.pill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: SHADE,
  },
});
