/** The work's outcome, unless it takes longer: then it fails as `late` says. The work itself is not stopped. */
export const within = <Answer>(limitMs: number, work: Promise<Answer>, late: () => Error): Promise<Answer> =>
  new Promise((done, fail) => {
    const timer = setTimeout(() => fail(late()), limitMs);
    void work.then(done, fail).finally(() => clearTimeout(timer));
  });

/** For what the rest can be shown without: on a weak line it counts as failed before it holds that up. */
export const soon = <Answer>(work: Promise<Answer>, limitMs = 8_000): Promise<Answer> =>
  within(limitMs, work, () => new Error('No answer came in time.'));
