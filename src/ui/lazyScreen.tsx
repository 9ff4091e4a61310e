import { type ComponentType, lazy, Suspense } from 'react';

/** A route's screen, loaded when the route is opened, so that start-up costs the first screen and no other. */
export function screen(load: () => Promise<ComponentType>) {
  const Screen = lazy(async () => ({ default: await load() }));
  return function Route() {
    return (
      <Suspense>
        <Screen />
      </Suspense>
    );
  };
}
