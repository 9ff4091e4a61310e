/*
 * Shows the dashboard of an active practice, or else a screen that says why there is none.
 * PracticeWorkspace reads the access state and hands over to Workspace, which loads the dashboard
 * and keeps it in a cached query. Otherwise Closed turns the same access state into a loading
 * list, an error or a way into the setup. Pulling down refreshes access in both cases, so a
 * practice that has become active can open from here.
 */
import { router } from 'expo-router';

import type { PracticeProfile } from '@/components/shell/access/practiceMe';
import { usePracticeAccess, type PracticeAccess } from '@/components/shell/access/usePracticeAccess';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { useNetworkState } from '@/core/data/useNetworkState';
import { titleCase } from '@/core/rules/words';
import { EmptyState } from '@/ui/EmptyState';
import { Freshness } from '@/ui/Freshness';
import { ErrorView } from '@/ui/lists/ErrorView';
import { LoadingList } from '@/ui/lists/LoadingList';
import { RecordState } from '@/ui/lists/RecordState';
import { OfflineBanner } from '@/ui/OfflineBanner';
import { Screen } from '@/ui/screens/Screen';

import { loadDashboard } from './dashboard';
import { DashboardView } from './DashboardView';

/** The first screen of a doctor's own practice, or why there is none yet. */
export function PracticeWorkspace() {
  const access = usePracticeAccess();
  const { online } = useNetworkState();
  const { practice, practiceId, active, loading, refresh } = access;
  // Doesn't look at loading: as long as access still holds an active practice, a refresh leaves
  // the dashboard in place instead of showing the loading list.
  if (practice && practiceId && active) return <Workspace id={practiceId} practice={practice} onPull={refresh} />;
  return (
    <Screen
      scroll
      gap="md"
      title="My practice"
      headerRight={<HeaderActions />}
      refreshing={loading}
      onRefresh={() => void refresh()}
    >
      <OfflineBanner offline={!online} />
      <Closed access={access} />
    </Screen>
  );
}

/**
 * A component of its own so that the dashboard query runs only for an active practice, as a hook
 * can't be called conditionally. The profile that comes with the dashboard is preferred; the one
 * from access fills in when the answer has none, and gives the subtitle.
 */
function Workspace({ id, practice, onPull }: { id: string; practice: PracticeProfile; onPull: () => Promise<void> }) {
  // The id is part of the key, so that the cached figures of one practice don't appear under
  // another.
  const dashboard = useCachedQuery(`pro.practice.dashboard.${id}`, () => loadDashboard(id));
  return (
    <Screen
      scroll
      gap="md"
      title="My practice"
      subtitle={practice.name}
      headerRight={<HeaderActions />}
      refreshing={dashboard.isRefreshing}
      onRefresh={() => void Promise.all([onPull(), dashboard.refresh()])}
    >
      <Freshness of={dashboard} offline="You're offline — showing your last synced practice" />
      <RecordState of={dashboard} skeletons={4} whenStale="nothing" whenRefused="banner">
        {(held) => <DashboardView dashboard={held} practice={held.practice ?? practice} />}
      </RecordState>
    </Screen>
  );
}

/**
 * The order of the checks decides what is shown. Loading comes first, so that nothing is said
 * about the practice before the answer is there, and the invitation to start one comes last, when
 * no earlier case applies.
 */
function Closed({ access: { me, practice, disabled, loading, error, refresh } }: { access: PracticeAccess }) {
  const setUp = () => router.push('/practice/onboarding');
  if (loading) return <LoadingList count={3} />;
  if (disabled) {
    return (
      <EmptyState
        emoji="🩺"
        title="Not available here"
        description="Independent practice is not switched on for this Quenmara deployment."
      />
    );
  }
  // Who may well have a practice must not be told to start one.
  if (error && !me) return <ErrorView message={error.message} onRetry={() => void refresh()} />;
  // A status of 'pending' gives the title "Practice Pending"; trim removes the space left over
  // when the status yields no words.
  if (practice && practice.status !== 'active') {
    return (
      <EmptyState
        emoji="⏳"
        title={`Practice ${titleCase(practice.status)}`.trim()}
        description="Your workspace opens once your practice is verified and active. Track or update your setup below."
        actionLabel="Open setup checklist"
        onAction={setUp}
      />
    );
  }
  return (
    <EmptyState
      emoji="🩺"
      title="Start your own practice"
      description="Run your own independent practice on Quenmara: your own patient panel, notes, prescriptions, referrals and payouts."
      actionLabel="Continue practice setup"
      onAction={setUp}
    />
  );
}
