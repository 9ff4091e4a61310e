/*
 * Puts the ward's page together: the inpatient roster, with the nurse-call card and the admit
 * button in its header and the admission sheet on top. The calls are read here and handed to the
 * card, so that the roster's own refresh can read them again too. After an admission the sheet
 * calls the refresh that the roster gives it.
 */
import { useState } from 'react';

import { useCachedQuery } from '@/core/data/useCachedQuery';
import { useAuthStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';

import { AdmitSheet } from '../beds/AdmitSheet';
import { may } from '../rights';
import { InpatientRoster } from '../roster/InpatientRoster';
import { WARD_POLL_MS } from '../roster/roster';
import { loadNurseCalls } from './nurseCalls';
import { NurseCallsCard } from './NurseCallsCard';

/** The roster, and above it who is ringing and the way to admit somebody. */
export function WardScreen() {
  // Until a facility is known, the calls are neither polled nor refreshed with the roster, and
  // their cache key ends in "unassigned", which keeps them apart from any real facility's list.
  const facilityId = useFacilityId();
  // The role only decides whether the admit button is shown.
  const role = useAuthStore((session) => session.user?.role);
  // The sheet stays mounted and is shown or hidden by this flag.
  const [isAdmitting, setAdmitting] = useState(false);
  // Patients go on ringing while a chart lies on top of this screen.
  const calls = useCachedQuery(`pro.ward.nurseCalls.${facilityId || 'unassigned'}`, () => loadNurseCalls(facilityId), {
    interval: WARD_POLL_MS,
    enabled: !!facilityId,
    focused: true,
  });
  return (
    <InpatientRoster
      context="Ward round"
      liveLabel="record vitals & chart"
      restLabel="Rest of ward"
      onRefreshExtra={facilityId ? calls.refresh : undefined}
      headerExtra={
        <>
          <Row between wrap>
            <Text variant="heading" role="heading" aria-level={2}>
              Ward & Admissions
            </Text>
            {may(role, 'admit') && (
              <Button label="+ Admit Patient" size="sm" fullWidth={false} onPress={() => setAdmitting(true)} />
            )}
          </Row>
          <NurseCallsCard facilityId={facilityId} calls={calls} />
        </>
      }
      sheets={(refresh) => (
        <AdmitSheet
          facilityId={facilityId}
          visible={isAdmitting}
          onClose={() => setAdmitting(false)}
          onAdmitted={refresh}
        />
      )}
    />
  );
}
