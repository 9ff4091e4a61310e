import type * as native from './tabs';

export const hasTabs: typeof native.hasTabs = true;

const TAKEN = Symbol('taken');
/** What one tab has stored takes a moment to be seen by the next. */
const STORED_MS = 500;

/** A page without https has no locks to offer. */
export const inOneTab: typeof native.inOneTab = async <Result>(name: string, job: () => Promise<Result>) => {
  const locks = globalThis.navigator?.locks;
  if (!locks) return job();
  const done = await locks.request(name, { ifAvailable: true }, async (lock) => (lock ? job() : TAKEN));
  if (done !== TAKEN) return done as Result;
  return locks.request(name, async () => {
    await new Promise((pass) => setTimeout(pass, STORED_MS));
    return job();
  });
};
