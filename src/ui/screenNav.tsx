import type { Href } from 'expo-router';
import { createContext, type ReactNode, useContext } from 'react';
import { BackNav } from './BackNav';

export type ScreenNav = {
  /** Where a screen without history goes back to. */
  homeHref: Href;
  /** Whether the screen on show is a root, with nothing to go back to. */
  isRootRoute: boolean;
};

const ScreenNavContext = createContext<ScreenNav | undefined>(undefined);
export const useScreenNav = () => useContext(ScreenNavContext);
export const ScreenNavProvider = ({ value, children }: { value: ScreenNav; children: ReactNode }) => (
  <ScreenNavContext value={value}>{children}</ScreenNavContext>
);

/** The back button that a screen gets by itself: off roots, or wherever `back` asks for it. */
export function useAutoBack(back: boolean | Href | undefined, headerLeft: ReactNode): ReactNode {
  const nav = useScreenNav();
  if (headerLeft || back === false || !nav || (!back && nav.isRootRoute)) return undefined;
  return <ScreenBackButton fallback={typeof back === 'boolean' ? undefined : back} />;
}

export function ScreenBackButton({ fallback }: { fallback?: Href }) {
  const nav = useScreenNav();
  return nav && <BackNav label="Go back" fallback={fallback ?? nav.homeHref} />;
}
