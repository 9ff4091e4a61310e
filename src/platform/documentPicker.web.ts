import { chooseFile } from './chooseFile';
import type * as native from './documentPicker';
import { controllable } from './testDevice';

export const documentPicker: typeof native.documentPicker = controllable('documentPicker', {
  pick: async (types: string[]) => {
    const file = await chooseFile(types.join());
    return file && { uri: URL.createObjectURL(file), name: file.name, type: file.type, size: file.size };
  },
});
