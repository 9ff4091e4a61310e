import { type BarcodeScanningResult, CameraView } from 'expo-camera';
import { useEffect, useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';

import type { PreviewProps } from './camera';
import { asAsked } from './travellingPhoto';

export function LivePreview({ facing = 'back', torch = false, types = [], onCode, onError, ref }: PreviewProps) {
  const view = useRef<CameraView>(null);
  // Other kinds of code start the camera anew.
  const kinds = types.join();
  const readyFor = useRef<string>(undefined);
  // In a browser the decoder goes on calling the first listener that it was given, and reading its first kinds.
  const newest = useRef(onCode);
  useEffect(() => {
    newest.current = onCode;
  });
  useImperativeHandle(ref, () => ({
    takePhoto: async (options = {}) => {
      if (readyFor.current !== kinds) return undefined;
      const taken = await view.current?.takePictureAsync({ quality: options.quality, imageType: 'jpg' });
      return taken && asAsked({ uri: taken.uri, type: 'image/jpeg' }, taken, options);
    },
  }));
  return (
    <CameraView
      key={kinds}
      ref={view}
      style={StyleSheet.absoluteFill}
      facing={facing}
      enableTorch={torch}
      barcodeScannerSettings={{ barcodeTypes: [...types] }}
      onBarcodeScanned={types.length ? (read) => newest.current?.(contentOf(read)) : undefined}
      onCameraReady={() => void (readyFor.current = kinds)}
      onMountError={({ message }) => onError?.(message)}
    />
  );
}

/** On Android `data` is worded for display and may leave parts out, and a separator leads the content of a GS1 code. */
const contentOf = ({ data, raw = data }: BarcodeScanningResult): string => raw.replace(/^\x1d/, '');
