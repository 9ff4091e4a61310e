/** What a browser offers the app's browser twins and Node doesn't. */
const kept = new Map<string, string>();

Object.assign(globalThis, {
  localStorage: {
    get length() {
      return kept.size;
    },
    key: (index: number) => [...kept.keys()][index] ?? null,
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, text: string) => void kept.set(key, String(text)),
    removeItem: (key: string) => void kept.delete(key),
    clear: () => kept.clear(),
  },
});

beforeEach(() => kept.clear());
