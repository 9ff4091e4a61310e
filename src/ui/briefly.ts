const WAIT_MS = 10_000;

/** Waits for work that must hold nobody for long, such as a list that is read again. It may fail. */
export function briefly(work?: () => unknown): Promise<void> {
  if (!work) return Promise.resolve();
  const run = async () => void (await work());
  return new Promise((done) => {
    const timer = setTimeout(done, WAIT_MS);
    void Promise.allSettled([run()]).then(() => {
      clearTimeout(timer);
      done();
    });
  });
}
