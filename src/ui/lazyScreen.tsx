import { type FunctionComponent, lazy, Suspense, useEffect, useState } from 'react';

import { ErrorView } from './ErrorView';

type Load = () => Promise<FunctionComponent>;

interface StandInProps {
  onRetry: () => void;
}

/** A route's screen, loaded when the route is opened, so that start-up costs the first screen and no other. */
export const screen = (load: Load) => loaded(load, ErrorView);

/** The same for what stands over the screens, where nobody would ask for it again: it does so by itself. */
export const layer = (load: Load) => loaded(load, AskAgain);

/** React keeps the failure of a lazy component for good: one that failed to load is a fresh one at the next try. */
function loaded(load: Load, Missing: FunctionComponent<StandInProps>) {
  const begin = () =>
    lazy(async (): Promise<{ default: FunctionComponent<StandInProps> }> => {
      try {
        return { default: await load() };
      } catch {
        latest = undefined;
        return { default: Missing };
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

function AskAgain({ onRetry }: StandInProps) {
  useEffect(() => {
    const timer = setTimeout(onRetry, AGAIN_MS);
    return () => clearTimeout(timer);
  }, [onRetry]);
  return null;
}
