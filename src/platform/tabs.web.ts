import type * as native from './tabs';

export const hasTabs: typeof native.hasTabs = true;

/** A page without https has no locks to offer. */
export const inOneTab: typeof native.inOneTab = <Result>(name: string, job: () => Promise<Result>) =>
  globalThis.navigator?.locks ? globalThis.navigator.locks.request(name, job) : job();
