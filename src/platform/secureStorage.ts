import * as SecureStore from 'expo-secure-store';

/** The store's own key names hold letters, digits, ".", "-" and "_" only: anything else is spelt out, so no two meet. */
const nameOf = (key: string) => key.replace(/[^\w.-]/g, (sign) => `_${sign.charCodeAt(0).toString(16)}_`);

/** What only this app on this device may read: tokens and PINs. */
export const secureStorage = {
  get: (key: string) => SecureStore.getItemAsync(nameOf(key)),
  set: (key: string, text: string) => SecureStore.setItemAsync(nameOf(key), text),
  remove: (key: string) => SecureStore.deleteItemAsync(nameOf(key)),
};
