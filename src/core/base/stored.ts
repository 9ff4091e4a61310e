import { secureStorage } from '@/platform/secureStorage';
import { deviceStorage } from '@/platform/storage';

/** One item on the device. It never fails its caller: what can't be read is absent, what can't be written is let go. */
export interface Stored<Value> {
  get: () => Promise<Value | undefined>;
  /** Keeps the value; nothing (null or absent) removes the item. */
  set: (value: Value | null | undefined) => Promise<void>;
  remove: () => Promise<void>;
}

export const storedText = (key: string, { secure = false } = {}): Stored<string> => {
  const store = secure ? secureStorage : deviceStorage;
  const remove = async () => void (await quietly(() => store.remove(key)));
  return {
    get: async () => (await quietly(() => store.get(key))) ?? undefined,
    set: async (text) => void (await quietly(() => (text == null ? store.remove(key) : store.set(key, text)))),
    remove,
  };
};

/** A record kept as JSON; `read` turns what was stored, perhaps by an older version, into a record or nothing. */
export const storedRecord = <Value>(
  key: string,
  read: (stored: unknown) => Value | undefined,
  options?: { secure?: boolean },
): Stored<Value> => {
  const text = storedText(key, options);
  return {
    get: async () => {
      const kept = await text.get();
      return kept ? quietly(async () => read(JSON.parse(kept))) : undefined;
    },
    set: (value) => text.set(value == null ? null : JSON.stringify(value)),
    remove: text.remove,
  };
};

/** Removes every plain item whose key begins so. */
export const removeStored = (prefix: string): Promise<void> =>
  quietly(async () => {
    const keys = (await deviceStorage.keys()).filter((key) => key.startsWith(prefix));
    if (keys.length) await deviceStorage.remove(...keys);
  });

async function quietly<Result>(run: () => Promise<Result>): Promise<Result | undefined> {
  try {
    return await run();
  } catch {
    return undefined;
  }
}
