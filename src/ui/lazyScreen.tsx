import { type FunctionComponent, lazy, Suspense, useEffect, useState } from 'react';

import { ErrorView } from './ErrorView';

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

  return function Loaded() {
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
 * What is no screen of its own comes once the screen shows. Nobody would ask for it again: it does so by itself. React
 * holds back the next screen for a while after each `Suspense` that waits, so there is none.
 */
export function part<Props extends object>(load: Load<Props>) {
  let loaded: FunctionComponent<Props> | undefined;
  const fetched = async () => (loaded ??= await load());

  return function Part(props: Props) {
    const [Content, setContent] = useState(() => loaded);
    useEffect(() => {
      if (Content) return;
      let timer: ReturnType<typeof setTimeout> | undefined;
      let isHere = true;
      const ask = () =>
        void fetched().then(
          (content) => isHere && setContent(() => content),
          () => isHere && (timer = setTimeout(ask, AGAIN_MS)),
        );
      ask();
      return () => {
        isHere = false;
        clearTimeout(timer);
      };
    }, [Content]);
    return Content && <Content {...props} />;
  };
}
