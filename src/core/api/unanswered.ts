import { newIdempotencyKey } from './idempotency';

/** As long as an equal write is taken for the same one where nobody has it in hand. */
const KEPT_MS = 120_000;

/** A shift later an equal write is another one, whoever still has the first in hand. */
const SHIFT_MS = 8 * 3_600_000;

/**
 * One write, however often it goes out. Whoever sent it gets it with the failure that leaves its outcome open, and knows
 * best how long an equal write is still this one.
 */
export class Attempt {
  readonly key: string;
  /** Set for what was measured: an equal write is another reading, of a pulse that hasn't changed. */
  isApart = false;
  /** The next write to its address is such a reading again, though its notes say by now when it was taken. */
  isNext = false;
  /** Who holds it: whoever heard first that it got no answer. */
  hand?: object;
  private endsAt = Infinity;
  private readonly madeAt = Date.now();

  constructor(
    name: string,
    /** The address, and for whom, where and in which environment it was written to. */
    readonly where: string,
    readonly written: string,
    /** As it was sent first, and is sent again. */
    public body: unknown,
  ) {
    this.key = newIdempotencyKey(name);
  }

  /** It is on its way, or somebody still has it in hand. */
  keep = () => void (this.endsAt = Infinity);
  /** Nobody has it in hand any more, and whether it has arrived is still open. */
  letGo = () => {
    this.hand = undefined;
    this.endsAt = Math.min(this.endsAt, Date.now() + KEPT_MS);
  };
  /** It was answered, has been seen to arrive, or was given up. */
  end = () => void (this.endsAt = -Infinity);

  isOver = () => {
    // Where the clock was set back, it ends no later than if it were let go now.
    if (!this.isInHand()) this.letGo();
    // A reading stays itself, however late.
    return Date.now() >= Math.min(this.endsAt, this.isApart ? Infinity : this.madeAt + SHIFT_MS);
  };
  isInHand = () => this.endsAt === Infinity;
}

interface Naming {
  own?: readonly string[];
  keyName?: string;
}

/** Two screens may write the same, with its fields in another order. */
const inOrder = (value: unknown) =>
  value instanceof Object && !Array.isArray(value) ? Object.fromEntries(Object.entries(value).sort()) : value;

/** The writes whose outcome nobody knows yet. */
export class UnansweredWrites {
  private attempts: Attempt[] = [];

  /** The attempt that this write continues, or a new one. Fields that the app fills in by itself make no other write. */
  begin(method: string, where: string, body: unknown, { own = [], keyName = 'write' }: Naming = {}): Attempt {
    const texts = JSON.stringify(body, (name, value: unknown) => (own.includes(name) ? undefined : inOrder(value)));
    const written = `${method} ${texts}`;
    const open = this.attempts.filter((one) => !one.isOver());
    const isThis = (one: Attempt) => one.where === where && (one.isApart ? one.isNext : one.written === written);
    const attempt = open.find(isThis) ?? new Attempt(keyName, where, written, body);
    if (attempt.isNext) Object.assign(attempt, { body, isNext: false });
    // Whoever sends something else there goes by what they pressed before no longer.
    this.attempts = open.filter((one) => one !== attempt && (one.where !== where || one.isInHand()));
    this.attempts.push(attempt);
    attempt.keep();
    return attempt;
  }

  /** It was carried out or refused. */
  settle(attempt: Attempt): void {
    attempt.end();
    this.moveOn(attempt.where);
  }

  /** A step was taken there. What was pressed on the same thing before may be wanted again after it. */
  moveOn(where: string): void {
    for (const one of this.attempts) if (!one.isInHand() && isSameThing(where, one.where)) one.end();
  }
}

/** Whether an address is another step on the same thing, or one is a list and the other an entry of it. */
function isSameThing(one: string, other: string): boolean {
  const [thing = '', otherThing] = [one, other].map((where) => where.slice(0, where.lastIndexOf('/')));
  // What stands at the top of the platform's addresses has nothing in common.
  return (thing === otherThing && thing.includes('/')) || one.startsWith(`${other}/`) || otherThing === one;
}
