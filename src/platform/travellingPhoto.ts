import { readUriAsBase64 } from './fileContent';
import { bareBase64, type Photo, type PhotoOptions } from './photo';

interface Size {
  width: number;
  height: number;
}

/** A photo as it was asked for. A camera shoots at its sensor's full size, far more than a weak signal carries. */
export async function asAsked(photo: Photo, size: Size, options: PhotoOptions): Promise<Photo> {
  const { base64 = false, longest = 1600, quality = 0.8 } = options;
  if (!base64) return photo;
  const isLarge = Math.max(size.width, size.height) > longest;
  const side = size.width > size.height ? { width: longest } : { height: longest };
  const small = isLarge ? await shrink(photo, side, quality).catch(() => undefined) : undefined;
  return small?.base64 ? small : { ...photo, base64: await readUriAsBase64(photo.uri).catch(() => undefined) };
}

async function shrink(photo: Photo, side: Partial<Size>, compress: number): Promise<Photo> {
  const { ImageManipulator, SaveFormat } = await import('expo-image-manipulator');
  const work = ImageManipulator.manipulate(photo.uri);
  const image = await work.resize(side).renderAsync();
  const { uri, base64 } = await image.saveAsync({ format: SaveFormat.JPEG, compress, base64: true });
  // Their bitmaps lie outside the script's memory, whose collector sees no hurry.
  work.release();
  image.release();
  return { uri, name: photo.name?.replace(/\.\w+$/, '.jpg'), type: 'image/jpeg', base64: bareBase64(base64) };
}
