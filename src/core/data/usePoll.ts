import { useEffect } from 'react';

import { Reading, type Fetcher } from './Reading';
import { useInView } from './useInView';
import { useKeyed, useReading, type LiveResult } from './useReading';

export type PollResult<Data> = LiveResult<Data>;

export interface PollOptions {
  /** In milliseconds. */
  interval: number;
  enabled?: boolean;
  /** As the screen is, unless given: true goes on behind another screen. */
  focused?: boolean;
  /** False: the first read comes after one interval. */
  immediate?: boolean;
  /** The scope that the data belongs to, such as a facility: a new one drops the former one's rows at once. */
  pollKey?: string | null;
  /** Uses under one name, wherever they are, have one timer and one answer between them. */
  share?: string;
  /** Reads on each return to its screen even though another use has kept the timer going: a write may lie between. */
  eager?: boolean;
}

/**
 * Data that stays fresh while it is looked at. A failure keeps what is shown; a lasting refusal ends the polling until
 * the person refreshes or the key changes.
 *
 *     const queue = usePoll(() => queueApi.list(facilityId), { interval: POLL_INTERVALS.queue, pollKey: facilityId });
 */
export function usePoll<Data>(fetcher: () => Promise<Data>, options: PollOptions): PollResult<Data> {
  const { interval, enabled = true, immediate = true, pollKey = '', share, eager = false } = options;
  const view = useInView();
  const focused = options.focused ?? view.focused;
  const { appActive } = view;

  // Called without arguments, whatever a function that is passed by its name would make of them.
  const read = () => fetcher();
  const name = `${share} ${pollKey}`;
  const poll = useKeyed<Poll<Data>>(name, (former) => (share ? sharedPoll(name, read) : new Poll(read, former)));
  const result = useReading(poll, enabled && focused && appActive && immediate);
  const runs = shouldPoll({ enabled, focused, appActive, blocked: result.accessError !== null });

  useEffect(() => poll.setFetcher(read));
  useEffect(() => (runs ? poll.run(interval, immediate, eager) : undefined), [poll, runs, interval, immediate, eager]);
  return result;
}

export const shouldPoll = (when: { enabled: boolean; focused: boolean; appActive: boolean; blocked: boolean }) =>
  when.enabled && when.focused && when.appActive && !when.blocked;

class Poll<Data> extends Reading<Data> {
  private readonly uses = new Set<{ interval: number }>();
  private interval = Infinity;
  private timer?: ReturnType<typeof setInterval>;
  private readonly isSuccessor: boolean;

  constructor(fetcher: Fetcher<Data>, former?: Poll<Data>) {
    super(fetcher, { updatedAt: former?.getState().updatedAt ?? null });
    this.isSuccessor = former !== undefined;
  }

  /** Reads at the shortest interval that is asked for, until the last use has stopped. */
  run(interval: number, immediate: boolean, eager: boolean): () => void {
    const isAsked = immediate || (this.isSuccessor && this.state.phase === 'new');
    if (isAsked && (!this.uses.size || (eager && this.state.phase === 'idle'))) void this.read();
    const use = { interval };
    this.uses.add(use);
    this.schedule();
    return () => {
      this.uses.delete(use);
      this.schedule();
    };
  }

  private schedule(): void {
    const interval = Math.min(...[...this.uses].map((use) => use.interval));
    if (interval === this.interval) return;
    this.interval = interval;
    this.expectEvery(interval);
    clearInterval(this.timer);
    if (interval < Infinity) this.timer = setInterval(() => void this.read(), interval);
  }
}

/** Each stays for good, but holds nothing while nobody uses it. */
const shared = new Map<string, unknown>();

function sharedPoll<Data>(name: string, fetcher: Fetcher<Data>): Poll<Data> {
  // Whoever shares a name reads the same thing.
  const poll = (shared.get(name) as Poll<Data> | undefined) ?? new Poll(fetcher);
  shared.set(name, poll);
  return poll;
}
