import { chooseFile, chooseFiles } from './chooseFile';
import type * as native from './documentPicker';
import { controllable } from './testDevice';

export const documentPicker: typeof native.documentPicker = controllable('documentPicker', {
  pick: async (types: string[]) => {
    const file = await chooseFile(types.join());
    return file && documentOf(file);
  },
  pickSeveral: async (types: string[] = []) => (await chooseFiles(types.join(), { multiple: true })).map(documentOf),
});

const documentOf = (file: File): native.PickedDocument => ({
  uri: URL.createObjectURL(file),
  name: file.name,
  type: file.type,
  size: file.size,
});
