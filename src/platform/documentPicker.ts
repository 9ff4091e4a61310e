export interface PickedDocument {
  /** A local file that stays readable for as long as the app runs. */
  uri: string;
  name?: string;
  type?: string;
  /** In bytes, where the device tells. */
  size?: number;
}

/** Files on the device and in its cloud folders. A call fails when the device can't show them. */
export const documentPicker = {
  /** One file of these media types; nothing when the person thinks better of it. */
  pick: async (types: string[]): Promise<PickedDocument | undefined> => (await choose(types, false))[0],
  pickSeveral: (types: string[] = ['*/*']): Promise<PickedDocument[]> => choose(types, true),
};

async function choose(type: string[], multiple: boolean): Promise<PickedDocument[]> {
  const { getDocumentAsync } = await import('expo-document-picker');
  const { assets } = await getDocumentAsync({ type, multiple, copyToCacheDirectory: true });
  return (assets ?? []).map(({ uri, name, mimeType, size }) => ({ uri, name, type: mimeType, size }));
}
