import { useAuthStore } from '@/core/session/authStore';
import { EmptyState } from '@/ui/EmptyState';
import { Screen } from '@/ui/Screen';

import { HeaderActions } from './HeaderActions';

/** Stands on a route whose area isn't built yet, and says so. */
export function NotBuiltYet({ name }: { name: string }) {
  const isSignedIn = useAuthStore(({ status }) => status === 'authenticated');
  return (
    <Screen title={name} headerRight={isSignedIn && <HeaderActions />}>
      <EmptyState emoji="🚧" title={name} description="This screen isn't built yet." />
    </Screen>
  );
}
