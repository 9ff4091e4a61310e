import { type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { useInView } from '@/core/data/useInView';
import { camera, type PreviewProps } from '@/platform/camera';
import { part } from '@/ui/screens/lazyScreen';
import { palette, radii } from '@/ui/tokens';

export interface CameraPreviewProps extends Omit<PreviewProps, 'onCode'> {
  /** Given one code at a time, trimmed: the next only `lockMs` after what it gives back has ended. */
  onCode?: (code: string) => unknown;
  lockMs?: number;
  /** The picture goes on, and codes are passed over. */
  paused?: boolean;
  height?: number | 'fill';
  /** Drawn over the picture. */
  children?: ReactNode;
}

/** What the camera sees, for who has its permission (`useCamera`). It runs only while its screen is looked at. */
export function CameraPreview(props: CameraPreviewProps) {
  const { onCode, lockMs = 800, paused = false, height = 260, children, ...preview } = props;
  const { focused } = useInView();
  const isLocked = useRef(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const take = async (read: string) => {
    const code = read.trim();
    if (paused || isLocked.current || !code) return;
    isLocked.current = true;
    await Promise.allSettled([onCode?.(code)]);
    timer.current = setTimeout(() => (isLocked.current = false), lockMs);
  };
  return (
    <View style={[styles.ground, height === 'fill' ? styles.fill : { height, borderRadius: radii.xl }]}>
      {focused && <Preview {...preview} onCode={take} />}
      {children}
    </View>
  );
}

const Preview = part(() => camera.loadPreview(), Unloaded);

/** In a browser without a network the camera's code may never arrive. */
function Unloaded({ onError }: PreviewProps) {
  useEffect(() => onError?.(), [onError]);
  return null;
}

const styles = StyleSheet.create({
  ground: { backgroundColor: palette.black, overflow: 'hidden' },
  fill: { flex: 1 },
});
