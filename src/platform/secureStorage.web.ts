import type * as native from './secureStorage';

/**
 * In a browser, texts are kept encrypted under a key that scripts can use but never read out. Where the browser offers
 * no such key (a private window, a page without https), they last as long as the page.
 */
export const secureStorage: typeof native.secureStorage = {
  async get(key) {
    const kept = localStorage.getItem(nameOf(key));
    const secret = kept && (await deviceKey());
    if (!kept || !secret) return memory.get(key) ?? null;
    const [iv, text] = kept.split('.').map(fromBase64);
    if (!iv || !text) return null;
    return new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, secret, text));
  },
  async set(key, text) {
    const secret = await deviceKey();
    if (!secret) return void memory.set(key, text);
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const hidden = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, secret, new TextEncoder().encode(text));
    localStorage.setItem(nameOf(key), `${toBase64(iv)}.${toBase64(new Uint8Array(hidden))}`);
  },
  async remove(key) {
    memory.delete(key);
    localStorage.removeItem(nameOf(key));
  },
};

const memory = new Map<string, string>();
const nameOf = (key: string) => `secure:${key}`;
const toBase64 = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));
const fromBase64 = (text: string) => Uint8Array.from(atob(text), (sign) => sign.charCodeAt(0));

let keyOfThisDevice: Promise<CryptoKey | undefined> | undefined;
const deviceKey = () => (keyOfThisDevice ??= openKey().catch(() => undefined));

async function openKey(): Promise<CryptoKey | undefined> {
  if (!globalThis.indexedDB || !globalThis.crypto?.subtle) return undefined;
  const database = await settled(
    Object.assign(indexedDB.open('quenmara.secure', 1), {
      onupgradeneeded(this: IDBOpenDBRequest) {
        this.result.createObjectStore('keys');
      },
    }),
  );
  const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
  // Two tabs may come at once: the first key stays, both read the same.
  const keys = database.transaction('keys', 'readwrite').objectStore('keys');
  const kept = await settled<CryptoKey | undefined>(keys.get('device'));
  if (kept) return kept;
  await settled(keys.add(fresh, 'device'));
  return fresh;
}

const settled = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((done, fail) => {
    request.onsuccess = () => done(request.result);
    request.onerror = () => fail(request.error);
  });
