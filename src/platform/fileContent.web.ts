import type * as native from './fileContent';
import { bareBase64 } from './photo';
import { controllable } from './testDevice';

const files = controllable('files', {
  read: async (uri: string): Promise<string | undefined> => {
    const file = await (await fetch(uri)).blob();
    return new Promise((done) => {
      const reader = new FileReader();
      reader.addEventListener('loadend', () => done(bareBase64(reader.error ? '' : String(reader.result))));
      reader.readAsDataURL(file);
    });
  },
});

export const readUriAsBase64: typeof native.readUriAsBase64 = async (uri) => {
  const content = await files.read(uri).catch(() => undefined);
  if (!content) throw new Error('Could not read the selected file on this device.');
  return content;
};
