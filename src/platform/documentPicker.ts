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
  pick: async (types: string[]): Promise<PickedDocument | undefined> => {
    const { getDocumentAsync } = await import('expo-document-picker');
    const { assets } = await getDocumentAsync({ type: types, copyToCacheDirectory: true });
    const [file] = assets ?? [];
    return file && { uri: file.uri, name: file.name, type: file.mimeType, size: file.size };
  },
};
