import { CameraView } from 'expo-camera';
import { useEffect, useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';

import type { PreviewProps } from './camera';
import { asAsked } from './travellingPhoto';

export function LivePreview({ facing = 'back', torch = false, types = [], onCode, onError, ref }: PreviewProps) {
  const view = useRef<CameraView>(null);
  const isReady = useRef(false);
  // In a browser the decoder goes on calling the first listener that it was given, and reading its first kinds.
  const newest = useRef(onCode);
  useEffect(() => {
    newest.current = onCode;
  });
  useImperativeHandle(ref, () => ({
    takePhoto: async (options = {}) => {
      if (!isReady.current) return undefined;
      const taken = await view.current?.takePictureAsync({ quality: options.quality, imageType: 'jpg' });
      return taken && asAsked({ uri: taken.uri, type: 'image/jpeg' }, taken, options);
    },
  }));
  return (
    <CameraView
      key={types.join()}
      ref={view}
      style={StyleSheet.absoluteFill}
      facing={facing}
      enableTorch={torch}
      barcodeScannerSettings={{ barcodeTypes: [...types] }}
      // Android's decoder puts a separator before the content of a GS1 code.
      onBarcodeScanned={types.length ? ({ data }) => newest.current?.(data.replace(/^\x1d/, '')) : undefined}
      onCameraReady={() => void (isReady.current = true)}
      onMountError={({ message }) => onError?.(message)}
    />
  );
}
