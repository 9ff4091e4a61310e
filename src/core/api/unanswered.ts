import { newIdempotencyKey } from './idempotency';

/** One write as it went out, and as it goes out again. */
export interface Attempt {
  key: string;
  /** As it was sent first. */
  body: unknown;
  /** What tells a second try from a new write. */
  compared: string;
  /** In epoch milliseconds, from when on an equal one is new whatever could be reached. */
  endsAt: number;
  isLost?: boolean;
  /** When the server first answered something again, in epoch milliseconds. */
  reachedAt?: number;
}

const KEPT_MS = 120_000;
const RECURS_AFTER_MS = 600_000;

/** The last words of addresses that undo each other. */
const OPPOSITES = [
  ['hold', 'reconnect', 'requeue'],
  ['claim', 'release'],
  ['online', 'offline'],
  ['join', 'leave'],
];

/** Those that take back an entry of a list, as DELETE does: an equal one may be wanted after it. */
const ENDS = ['cancel', 'withdraw'];

/**
 * The writes whose outcome nobody knows yet, the last one of each method and address. Sent again unchanged, wherever it
 * is pressed, such a write goes out under its former key, and the server carries it out once. An equal one later on, or
 * after its opposite, is a new one.
 */
export class UnansweredWrites {
  private readonly attempts = new Map<string, Attempt>();
  private scope?: string;

  /** The attempt that this write continues, or a new one. The scope is whom, where and in which environment. */
  begin(where: string, compared: string, body: unknown, scope: string | undefined, recurs = false): Attempt {
    if (scope !== this.scope) this.attempts.clear();
    this.scope = scope;
    for (const [address, attempt] of this.attempts) if (isOver(attempt)) this.attempts.delete(address);

    const former = this.attempts.get(where);
    if (former?.compared === compared) return former;
    const endsAt = recurs ? Date.now() + RECURS_AFTER_MS : Infinity;
    const attempt: Attempt = { key: newIdempotencyKey('write'), body, compared, endsAt };
    this.attempts.set(where, attempt);
    return attempt;
  }

  /** It was carried out or refused, and so ends what it undoes, too. */
  settle(where: string, attempt: Attempt): void {
    if (this.attempts.get(where) === attempt) this.attempts.delete(where);
    for (const address of this.attempts.keys()) if (undoes(where, address)) this.attempts.delete(address);
  }

  lose(attempt: Attempt): void {
    attempt.isLost = true;
    attempt.reachedAt = undefined;
  }

  /** The server has answered something. */
  reached(): void {
    for (const attempt of this.attempts.values()) if (attempt.isLost) attempt.reachedAt ??= Date.now();
  }
}

const isOver = ({ reachedAt = Infinity, endsAt }: Attempt) => Date.now() > Math.min(reachedAt + KEPT_MS, endsAt);

function undoes(where: string, other: string): boolean {
  const [method, path = ''] = where.split(' ');
  const [otherMethod, otherPath = ''] = other.split(' ');
  if (method === 'DELETE') return otherMethod !== 'DELETE' && isIn(path, otherPath);
  if (otherMethod === 'DELETE') return isIn(otherPath, path);
  const [place = '', word = ''] = lastOf(path);
  if (ENDS.includes(word)) return otherMethod === 'POST' && isIn(place, otherPath);
  const [otherPlace, otherWord = ''] = lastOf(otherPath);
  return (
    place === otherPlace &&
    OPPOSITES.some((words) => word !== otherWord && words.includes(word) && words.includes(otherWord))
  );
}

/** Whether an address is that of a list, or of one of its entries. */
const isIn = (path: string, list: string) => path === list || lastOf(path)[0] === list;

const lastOf = (path: string) => {
  const end = path.lastIndexOf('/');
  return [path.slice(0, end), path.slice(end + 1)];
};
