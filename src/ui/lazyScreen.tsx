import { type FunctionComponent, lazy, Suspense, useEffect, useState } from 'react';

import { ErrorView } from './ErrorView';

type Load<Props> = () => Promise<FunctionComponent<Props>>;

interface StandInProps {
  onRetry: () => void;
}

/** A route's screen, loaded when the route is opened, so that start-up costs the first screen and no other. */
export const screen = (load: Load<object>) => loaded(load, ErrorView);

/** The same for what is no screen of its own, where nobody would ask for it again: it does so by itself. */
export const part = <Props extends object>(load: Load<Props>) => loaded(load, AskAgain);

/** React keeps the failure of a lazy component for good: one that failed to load is a fresh one at the next try. */
function loaded<Props extends object>(load: Load<Props>, Missing: FunctionComponent<StandInProps>) {
  const begin = () =>
    lazy(async (): Promise<{ default: FunctionComponent<Props & StandInProps> }> => {
      try {
        return { default: await load() };
      } catch {
        latest = undefined;
        return { default: Missing };
      }
    });
  let latest: ReturnType<typeof begin> | undefined;
  const open = () => (latest ??= begin());

  return function Loaded(props: Props) {
    const [Content, setContent] = useState(open);
    return (
      <Suspense>
        <Content {...props} onRetry={() => setContent(open())} />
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
