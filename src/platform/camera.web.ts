import type * as native from './camera';
import { controllable } from './testDevice';

/** Not every browser tells later what it was told. */
let wasGranted = false;

export const camera: typeof native.camera = controllable('camera', {
  isAvailable: async () => {
    const devices = await globalThis.navigator?.mediaDevices?.enumerateDevices();
    return devices?.some(({ kind }) => kind === 'videoinput') ?? false;
  },
  permission,
  askPermission: async (): Promise<native.CameraPermission> => {
    const stream = await navigator.mediaDevices.getUserMedia({ video: true }).catch(() => undefined);
    stream?.getTracks().forEach((track) => track.stop());
    wasGranted = stream !== undefined;
    return wasGranted ? 'granted' : permission();
  },
  loadPreview: async () => {
    const [{ prepareZXingModule }, { LivePreview }] = await Promise.all([
      import('barcode-detector'),
      import('./LivePreview'),
    ]);
    // Left alone it fetches the decoder from elsewhere and, failing that, reads nothing without a word.
    // eslint-disable-next-line @typescript-eslint/no-require-imports -- the bundler gives a shipped file's address so
    prepareZXingModule({ overrides: { locateFile: () => require('zxing-wasm/reader/zxing_reader.wasm') } });
    return LivePreview;
  },
});

async function permission(): Promise<native.CameraPermission> {
  const status = await globalThis.navigator?.permissions?.query({ name: 'camera' }).catch(() => undefined);
  if (status?.state === 'denied') return 'blocked';
  return status?.state === 'granted' || wasGranted ? 'granted' : 'askable';
}
