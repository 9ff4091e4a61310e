import type { ImagePickerResult } from 'expo-image-picker';

import { imageTypeOf, type Photo, type PhotoOptions } from './photo';
import { asAsked } from './travellingPhoto';

export interface TakeOptions extends PhotoOptions {
  front?: boolean;
  /** The person cuts a square out of it. */
  square?: boolean;
}

/**
 * Photos that the person has on the device, or takes with its own camera app. Each call gives nothing when the person
 * thinks better of it, and fails when the device can't do it.
 */
export const imagePicker = {
  /** Asks, if need be. */
  mayUseCamera: async (): Promise<boolean> => (await (await picker()).requestCameraPermissionsAsync()).granted,
  // The system's picker needs no permission. Up to Android 12 asking would mean all storage, which the app goes without.
  mayUseLibrary: async (): Promise<boolean> => true,

  take: async (options: TakeOptions = {}): Promise<Photo | undefined> => {
    const { launchCameraAsync, CameraType } = await picker();
    const result = await launchCameraAsync({
      mediaTypes: ['images'],
      quality: options.quality,
      cameraType: options.front ? CameraType.front : CameraType.back,
      allowsEditing: options.square,
      aspect: options.square ? [1, 1] : undefined,
    });
    return (await photosOf(result, options))[0];
  },
  pick: async (options: PhotoOptions = {}): Promise<Photo | undefined> => (await fromLibrary(options, false))[0],
  pickSeveral: (options: PhotoOptions = {}): Promise<Photo[]> => fromLibrary(options, true),

  /** A square cut out of one of them, as a local file. */
  pickSquare: async (): Promise<string | undefined> => {
    const { launchImageLibraryAsync } = await picker();
    const { assets } = await launchImageLibraryAsync({
      mediaTypes: ['images'],
      allowsEditing: true,
      aspect: [1, 1],
      quality: 0.8,
    });
    return assets?.[0]?.uri;
  },
};

const picker = () => import('expo-image-picker');

async function fromLibrary(options: PhotoOptions, several: boolean): Promise<Photo[]> {
  const { launchImageLibraryAsync } = await picker();
  const result = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    quality: options.quality,
    allowsMultipleSelection: several,
    selectionLimit: several ? 0 : 1,
  });
  return photosOf(result, options);
}

const photosOf = ({ assets }: ImagePickerResult, options: PhotoOptions): Promise<Photo[]> =>
  Promise.all(
    (assets ?? []).map((asset) =>
      asAsked({ uri: asset.uri, name: asset.fileName ?? undefined, type: imageTypeOf(asset.mimeType) }, asset, options),
    ),
  );
