import { type Href, router } from 'expo-router';
import { createContext, type ReactNode, useContext } from 'react';
import { Pressable } from '../Pressable';
import { Text } from '../Text';

export type ScreenNav = {
  canGoBack: () => boolean;
  goBack: () => void;
  /** Puts another screen in the place of the one on show. */
  replace: (href: Href) => void;
  /** Where a screen without history goes back to. */
  homeHref: Href;
  /** Whether the screen on show is a root, with nothing to go back to. */
  isRootRoute: boolean;
};

/** The app's own router. An app that finds its way otherwise gives its own. */
export const routerNav = {
  canGoBack: () => router.canGoBack(),
  goBack: () => router.back(),
  replace: (href: Href) => router.replace(href),
  homeHref: '/(tabs)',
} as const;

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
  if (!nav) return undefined;
  return (
    <Pressable
      role="button"
      aria-label="Go back"
      hitSlop={10}
      onPress={() => (nav.canGoBack() ? nav.goBack() : nav.replace(fallback ?? nav.homeHref))}
      style={{ width: 40, height: 40, marginLeft: -8, alignItems: 'center', justifyContent: 'center' }}
    >
      <Text allowFontScaling={false} style={{ fontSize: 28, lineHeight: 32, marginTop: -4 }}>
        ‹
      </Text>
    </Pressable>
  );
}
