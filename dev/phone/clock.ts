export const FRAME = 16;

interface Timer {
  due: number;
  run: () => void;
  period?: number;
}

/** The phone's time. It passes only when it is told to, so a slow machine sees what a fast one sees. */
export class Clock {
  /** Milliseconds since the app was started. */
  now = 0;
  private readonly timers = new Map<number, Timer>();
  private lastId = 0;

  after(ms: number | undefined, run: () => void): number {
    this.timers.set(++this.lastId, { due: this.now + Math.max(0, ms || 0), run });
    return this.lastId;
  }

  every(ms: number | undefined, run: () => void): number {
    const period = Math.max(FRAME, ms || 0);
    this.timers.set(++this.lastId, { due: this.now + period, run, period });
    return this.lastId;
  }

  cancel = (id: number): void => void this.timers.delete(id);

  /** Goes on to the first timer that is due by then, and gives what it is to run. */
  takeDue(by: number): (() => void) | undefined {
    let first: [number, Timer] | undefined;
    for (const entry of this.timers) {
      if (entry[1].due <= by && (!first || entry[1].due < first[1].due)) first = entry;
    }
    if (!first) return undefined;
    const [id, timer] = first;
    this.now = Math.max(this.now, timer.due);
    if (timer.period) timer.due = this.now + timer.period;
    else this.cancel(id);
    return timer.run;
  }
}
