import type { Href } from 'expo-router';
import type { ReactNode } from 'react';

import type { FacilityChoice } from '@/components/shell/facility-choice/facilityChoices';
import {
  facilityFinanceCapsFor,
  financeFacilityId,
  type FinanceCaps,
} from '@/components/shell/facility-choice/financeCaps';
import { FinanceFacilityChooser } from '@/components/shell/facility-choice/FinanceFacilityChooser';
import { useFinanceFacility } from '@/components/shell/facility-choice/useFinanceFacility';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useAuthStore } from '@/core/session/authStore';
import { BackNav } from '@/ui/BackNav';
import { ErrorView } from '@/ui/lists/ErrorView';
import { Screen } from '@/ui/screens/Screen';
import type { ScreenFrameProps } from '@/ui/screens/ScreenFrame';

export interface MoneyProps {
  facilityId: string;
  caps: FinanceCaps;
  /** Only when it is the facility on show. */
  choice?: FacilityChoice;
  /** The screen's header. */
  frame: ScreenFrameProps;
}

interface MoneyScopeProps {
  title: string;
  subtitle: string;
  /** Where "back" leads without a history. */
  fallback?: Href;
  /** Stands in for everything else, for who has no business here. */
  refusal?: ReactNode;
  body: (props: MoneyProps) => ReactNode;
}

export const useFinanceCaps = (): FinanceCaps => facilityFinanceCapsFor(useAuthStore((session) => session.user));

/** Settles whose money a screen shows, and starts its body over for each facility. */
export function MoneyScope({ title, subtitle, fallback, refusal, body: Body }: MoneyScopeProps) {
  const user = useAuthStore((session) => session.user);
  const caps = useFinanceCaps();
  const chosen = useFinanceFacility((facility) => facility.choice);
  const choice = caps.needsFacilityChoice && !user?.facilityId ? chosen : undefined;
  const facilityId = financeFacilityId(user, choice);
  const frame = { title, subtitle, headerLeft: <BackNav fallback={fallback} />, headerRight: <HeaderActions /> };

  if (facilityId && !refusal) {
    return <Body key={facilityId} facilityId={facilityId} caps={caps} choice={choice} frame={frame} />;
  }
  return (
    <Screen scroll {...frame}>
      {refusal ||
        (caps.needsFacilityChoice ? (
          <FinanceFacilityChooser caps={caps} />
        ) : (
          <ErrorView message="Your account is not attached to a facility." onRetry={readAccountAgain} />
        ))}
    </Screen>
  );
}

/** If that fails, the message on show still holds. */
const readAccountAgain = () =>
  useAuthStore
    .getState()
    .refreshMe()
    .catch(() => {});
