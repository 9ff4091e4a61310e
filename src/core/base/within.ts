/** The work's outcome, unless it takes longer: then it fails as `late` says. The work itself is not stopped. */
export const within = <Answer>(limitMs: number, work: Promise<Answer>, late: () => Error): Promise<Answer> =>
  new Promise((done, fail) => {
    const timer = setTimeout(() => fail(late()), limitMs);
    void work.then(done, fail).finally(() => clearTimeout(timer));
  });
