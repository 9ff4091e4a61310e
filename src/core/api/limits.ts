/**
 * How long an answer is waited for, in milliseconds: in a dead spot a request has no end of its own. On a slow line a
 * long list comes late rather than never.
 */
export const LIMITS = { read: 60_000, write: 30_000, heavy: 180_000, help: 15_000 };

/** For endpoints that carry files, or whose answer has to be generated first. */
export const heavy = { limit: LIMITS.heavy };

/** For what a customer waits for at the counter. */
export const atCounter = { limit: 30_000 };

/** For what is done in an emergency: whoever does it must soon know whether to rely on it. */
export const forHelp = { limit: LIMITS.help };

/** For the calls themselves: one that is made again is rather heard twice than taken for the former. */
export const helpCall = { ...forHelp, isHarmless: true };
