/**
 * Runs one call at a time: whoever asks meanwhile shares its outcome. `forget` lets go of a call that may never settle
 * (the client holds calls behind a closed gate for good), so that the next one starts afresh.
 */
export function singleFlight<Result>(run: () => Promise<Result>): (() => Promise<Result>) & { forget: () => void } {
  let flying: Promise<Result> | undefined;
  const join = () => {
    if (flying) return flying;
    const flight = run().finally(() => {
      if (flying === flight) flying = undefined;
    });
    return (flying = flight);
  };
  return Object.assign(join, { forget: () => void (flying = undefined) });
}
