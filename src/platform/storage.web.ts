import type * as native from './storage';

export const deviceStorage: typeof native.deviceStorage = {
  get: async (key) => localStorage.getItem(key),
  set: async (key, text) => localStorage.setItem(key, text),
  remove: async (...keys) => keys.forEach((key) => localStorage.removeItem(key)),
  keys: async () => Array.from({ length: localStorage.length }, (_, index) => localStorage.key(index) ?? ''),
  onRemovedElsewhere: (key, tell) =>
    globalThis.addEventListener?.('storage', (change) => change.key === key && change.newValue === null && tell()),
};
