import { type FunctionComponent, lazy, Suspense, useEffect, useState } from 'react';

import { ErrorView } from '../lists/ErrorView';

type Load<Props> = () => Promise<FunctionComponent<Props>>;

interface StandInProps {
  onRetry: () => void;
}

/**
 * A route's screen, loaded when the route is opened, so that start-up costs the first screen and no other. React keeps
 * the failure of a lazy component for good: one that failed to load is a fresh one at the next try.
 */
export function screen(load: Load<object>) {
  const begin = () =>
    lazy(async (): Promise<{ default: FunctionComponent<StandInProps> }> => {
      try {
        return { default: await load() };
      } catch {
        latest = undefined;
        return { default: ErrorView };
      }
    });
  let latest: ReturnType<typeof begin> | undefined;
  const open = () => (latest ??= begin());

  return function Route() {
    const [Content, setContent] = useState(open);
    return (
      <Suspense>
        <Content onRetry={() => setContent(open())} />
      </Suspense>
    );
  };
}

const AGAIN_MS = 5_000;

/**
 * What is no screen of its own, and comes once the screen shows. Nobody would ask for it again: it does so by itself.
 * There is no `Suspense`, since React holds back the next drawing for a while after each that has waited.
 */
export function part<Props extends object>(load: Load<Props>) {
  let loaded: FunctionComponent<Props> | undefined;
  const ask = async () => (loaded ??= await load());

  return function Part(props: Props) {
    const [Content, setContent] = useState(() => loaded);
    const [turn, setTurn] = useState(0);
    useEffect(() => {
      let timer: ReturnType<typeof setTimeout> | undefined;
      ask().then(
        (content) => setContent(() => content),
        () => (timer = setTimeout(() => setTurn(turn + 1), AGAIN_MS)),
      );
      return () => clearTimeout(timer);
    }, [turn]);
    return Content && <Content {...props} />;
  };
}
