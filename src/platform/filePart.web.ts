import type * as native from './filePart';

export const filePart: typeof native.filePart = async (uri, name, type) => {
  const content = await (await fetch(uri)).blob();
  return new File([content], name, { type });
};
