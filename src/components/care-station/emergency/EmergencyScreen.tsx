import { text } from '@/core/base/readers';
import { BackNav } from '@/ui/BackNav';
import { goBackOr } from '@/ui/screens/goBackOr';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';

import { EmergencyActionCard } from './EmergencyActionCard';

/** Where the notification of an intake's red flag leads. */
export function EmergencyScreen() {
  const sessionId = text(useRouteParams().sessionId);
  return (
    <Screen title="Emergency" subtitle="Red flag raised during intake" headerLeft={<BackNav />} maxWidth={720} scroll>
      {!!sessionId && (
        <EmergencyActionCard key={sessionId} sessionId={sessionId} onDismiss={() => goBackOr('/(tabs)')} />
      )}
    </Screen>
  );
}
