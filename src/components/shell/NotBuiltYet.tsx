import { useIsSignedIn } from '@/core/session/authStore';
import { EmptyState } from '@/ui/EmptyState';
import { screen } from '@/ui/lazyScreen';
import { Screen } from '@/ui/Screen';

// Routes name this placeholder directly: what it draws with would weigh on the start of the app.
const HeaderActions = screen(() => import('./header/HeaderActions').then((m) => m.HeaderActions));

/** Stands on a route whose area isn't built yet, and says so. */
export function NotBuiltYet({ name }: { name: string }) {
  const isSignedIn = useIsSignedIn();
  return (
    <Screen title={name} headerRight={isSignedIn && <HeaderActions />}>
      <EmptyState emoji="🚧" title={name} description="This screen isn't built yet." />
    </Screen>
  );
}
