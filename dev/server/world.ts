import { ACCOUNTS, type Account } from './people';

/** Everything the stand-in remembers. Each area keeps its own records in it through `kept`. */
export class World {
  readonly accounts = structuredClone(ACCOUNTS);
  readonly records = new Map<unknown, unknown>();
  private readonly sessions = new Map<string, string>();
  private issued = 0;
  private lastId = 1000;

  /** For a new record: "rx-1001". No seeded one counts that far. */
  newId(prefix: string): string {
    return `${prefix}-${++this.lastId}`;
  }

  /** New tokens for an account, which now stands for its next requests. */
  openSession({ user }: Account): { accessToken: string; refreshToken: string } {
    const number = ++this.issued;
    const tokens = { accessToken: `access-${number}`, refreshToken: `refresh-${number}` };
    for (const token of Object.values(tokens)) this.sessions.set(token, user.userId);
    return tokens;
  }

  closeSession(token: string): void {
    this.sessions.delete(token);
  }

  accountOf(token: string): Account | undefined {
    return this.accounts.find(({ user }) => user.userId === this.sessions.get(token));
  }
}

/** Records of one area, made afresh for every world: `const notes = kept(() => [...])`, then `notes(world)`. */
export const kept =
  <Records>(seed: (world: World) => Records) =>
  (world: World): Records => {
    if (!world.records.has(seed)) world.records.set(seed, seed(world));
    return world.records.get(seed) as Records;
  };
