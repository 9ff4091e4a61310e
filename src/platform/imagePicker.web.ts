import { chooseFile } from './chooseFile';
import type * as native from './imagePicker';
import { controllable } from './testDevice';

/** A browser doesn't cut: the photo is taken whole. */
export const imagePicker: typeof native.imagePicker = controllable('imagePicker', {
  pickSquare: async () => {
    const file = await chooseFile('image/*');
    return file && URL.createObjectURL(file);
  },
});
