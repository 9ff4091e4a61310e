/** Stands in for the realtime database in which the two sides of a call meet. */
export class Tree {
  private readonly root: Record<string, unknown> = {};
  private readonly watchers = new Set<{ at: string[]; tell: (value: unknown) => void }>();
  private pushed = 0;

  get(path: string): unknown {
    return keysOf(path).reduce<unknown>((node, key) => Reflect.get(Object(node), key), this.root) ?? null;
  }

  set(path: string, value: unknown): void {
    const keys = keysOf(path);
    const parent = keys.slice(0, -1).reduce((node, key) => Object((node[key] ??= {})), this.root);
    parent[keys.at(-1) ?? ''] = structuredClone(value);
    for (const { at, tell } of [...this.watchers]) {
      const isAboveOrBelow = at.every((key, depth) => depth >= keys.length || key === keys[depth]);
      if (isAboveOrBelow) tell(this.get(at.join('/')));
    }
  }

  /** For who plays a party without the real client, which makes its keys itself. */
  push(path: string, value: unknown): void {
    this.set(`${path}/pushed-${String(++this.pushed).padStart(4, '0')}`, value);
  }

  /** Tells at once, and at every change above or below the path. */
  watch(path: string, tell: (value: unknown) => void): () => void {
    const watcher = { at: keysOf(path), tell };
    this.watchers.add(watcher);
    tell(this.get(path));
    return () => this.watchers.delete(watcher);
  }
}

const keysOf = (path: string) => path.split('/').filter(Boolean);
