import AsyncStorage from '@react-native-async-storage/async-storage';

/** What the device keeps as plain text under a key. Any call may fail; the core's quiet storage takes care of that. */
export const deviceStorage = {
  get: (key: string) => AsyncStorage.getItem(key),
  set: (key: string, text: string) => AsyncStorage.setItem(key, text),
  remove: (...keys: string[]) => AsyncStorage.multiRemove(keys),
  keys: async (): Promise<readonly string[]> => AsyncStorage.getAllKeys(),
  /** Only a browser runs the app more than once over one store. */
  onRemovedElsewhere: (_key: string, _tell: () => void): void => {},
};
