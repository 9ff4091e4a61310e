import type { FunctionComponent, Ref } from 'react';

import type { Photo, PhotoOptions } from './photo';

export type CodeType = 'qr' | 'datamatrix' | 'code128' | 'code39' | 'ean13' | 'ean8' | 'upc_a' | 'upc_e';

/** "askable": not given, but the person may still be asked. "blocked": only the system's settings can give it. */
export type CameraPermission = 'granted' | 'askable' | 'blocked';

export interface Shutter {
  /** A JPEG of what the preview shows; nothing while it isn't ready. */
  takePhoto: (options?: PhotoOptions) => Promise<Photo | undefined>;
}

export interface PreviewProps {
  facing?: 'front' | 'back';
  torch?: boolean;
  /** The kinds of code to read; none unless given. */
  types?: readonly CodeType[];
  /** Called again and again while a code is in sight. */
  onCode?: (code: string) => void;
  onError?: (message?: string) => void;
  ref?: Ref<Shutter>;
}

/** The device's camera. Its library is loaded only when a screen asks for it. */
export const camera = {
  // Android has no way to ask: a device without one says so when the preview starts.
  isAvailable: async (): Promise<boolean> => true,
  permission: async () => permissionOf(await (await import('expo-camera')).Camera.getCameraPermissionsAsync()),
  askPermission: async () => permissionOf(await (await import('expo-camera')).Camera.requestCameraPermissionsAsync()),
  /** Fills the view that it is drawn in. */
  loadPreview: async (): Promise<FunctionComponent<PreviewProps>> => (await import('./LivePreview')).LivePreview,
};

const permissionOf = ({ granted, canAskAgain }: { granted: boolean; canAskAgain: boolean }): CameraPermission =>
  granted ? 'granted' : canAskAgain ? 'askable' : 'blocked';
