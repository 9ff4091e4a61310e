import { chooseFile, chooseFiles } from './chooseFile';
import type * as native from './imagePicker';
import { imageTypeOf, type Photo, type PhotoOptions } from './photo';
import { controllable } from './testDevice';
import { asAsked } from './travellingPhoto';

export const imagePicker: typeof native.imagePicker = controllable('imagePicker', {
  // Choosing a file is its own permission.
  mayUseCamera: async () => true,
  mayUseLibrary: async () => true,
  take: async (options: native.TakeOptions = {}) => {
    const [file] = await chooseFiles('image/*', { capture: options.front ? 'user' : 'environment' });
    return file && photoOf(file, options);
  },
  pick: async (options: PhotoOptions = {}) => {
    const file = await chooseFile('image/*');
    return file && photoOf(file, options);
  },
  pickSeveral: async (options: PhotoOptions = {}) => {
    const files = await chooseFiles('image/*', { multiple: true });
    return Promise.all(files.map((file) => photoOf(file, options)));
  },
  /** A browser doesn't cut: the photo is taken whole. */
  pickSquare: async () => {
    const file = await chooseFile('image/*');
    return file && URL.createObjectURL(file);
  },
});

async function photoOf(file: File, options: PhotoOptions): Promise<Photo> {
  const size = await createImageBitmap(file).catch(() => ({ width: 0, height: 0 }));
  return asAsked({ uri: URL.createObjectURL(file), name: file.name, type: imageTypeOf(file.type) }, size, options);
}
