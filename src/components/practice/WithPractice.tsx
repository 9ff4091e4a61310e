import { Fragment, type ReactNode } from 'react';

import type { PracticeProfile } from '@/components/shell/access/practiceMe';
import { usePracticeAccess } from '@/components/shell/access/usePracticeAccess';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { EmptyState } from '@/ui/EmptyState';
import { ErrorView } from '@/ui/lists/ErrorView';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Screen } from '@/ui/screens/Screen';

export type ActivePractice = PracticeProfile & { practiceId: string };

interface WithPracticeProps {
  title: string;
  /** Said to whoever has no active practice. */
  closed: { emoji: string; title?: string; description: string };
  /** Something else is missing, and the screen stays closed all the same. */
  isShut?: boolean;
  children: (practice: ActivePractice) => ReactNode;
}

/** The door of every screen inside a practice: behind it there is one, and before it nothing is asked of the server. */
export function WithPractice({ title, closed, isShut, children }: WithPracticeProps) {
  const { me, practice, practiceId, active, loading, error, refresh } = usePracticeAccess();
  if (practice && practiceId && active && !isShut) {
    return <Fragment key={practiceId}>{children({ ...practice, practiceId })}</Fragment>;
  }
  return (
    <Screen title={title} back="/(tabs)" headerRight={<HeaderActions />}>
      {loading ? (
        <LoadingList count={3} />
      ) : error && !me ? (
        <ErrorView message={error.message} onRetry={() => void refresh()} />
      ) : (
        <EmptyState title="No practice yet" {...closed} />
      )}
    </Screen>
  );
}
