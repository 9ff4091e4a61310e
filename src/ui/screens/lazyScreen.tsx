import { type FunctionComponent, useEffect, useState } from 'react';

import { ErrorView } from '../lists/ErrorView';

type Load<Props> = () => Promise<FunctionComponent<Props>>;

/**
 * A route's screen, loaded when the route is opened, so that start-up costs the first screen and no other. There is no
 * `Suspense`: React draws what that has waited for after all else, and in a slow browser a blank screen stays that long.
 */
export function screen(load: Load<object>) {
  let loaded: FunctionComponent | undefined;
  const ask = async () => (loaded ??= await load());

  return function Route() {
    const [Content, setContent] = useState<FunctionComponent<{ onRetry: () => void }> | undefined>(() => loaded);
    useEffect(() => {
      if (Content) return;
      ask().then(
        (content) => setContent(() => content),
        () => setContent(() => ErrorView),
      );
    }, [Content]);
    return Content && <Content onRetry={() => setContent(undefined)} />;
  };
}

const AGAIN_MS = 5_000;

/**
 * What is no screen of its own, and comes once the screen shows. Nobody would ask for it again: it does so by itself, and
 * `Lost` stands in its place meanwhile.
 */
export function part<Props extends object>(load: Load<Props>, Lost?: FunctionComponent<Props>) {
  let loaded: FunctionComponent<Props> | undefined;
  const ask = async () => (loaded ??= await load());

  return function Part(props: Props) {
    const [Content, setContent] = useState(() => loaded);
    const [turn, setTurn] = useState(0);
    useEffect(() => {
      let timer: ReturnType<typeof setTimeout> | undefined;
      ask().then(
        (content) => setContent(() => content),
        () => {
          setContent(() => Lost);
          timer = setTimeout(() => setTurn(turn + 1), AGAIN_MS);
        },
      );
      return () => clearTimeout(timer);
    }, [turn]);
    return Content && <Content {...props} />;
  };
}
