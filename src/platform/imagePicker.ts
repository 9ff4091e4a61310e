/** Photos that the person has on the device. A call fails when the device can't show them. */
export const imagePicker = {
  /** A square cut out of one of them, as a local file; nothing when the person thinks better of it. */
  pickSquare: async (): Promise<string | undefined> => {
    const { launchImageLibraryAsync } = await import('expo-image-picker');
    const { assets } = await launchImageLibraryAsync({
      ...{ mediaTypes: ['images'], allowsEditing: true, aspect: [1, 1], quality: 0.8 },
    });
    return assets?.[0]?.uri;
  },
};
