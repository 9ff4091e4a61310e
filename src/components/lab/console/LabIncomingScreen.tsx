import { useState } from 'react';

import {
  MOST_CHOICES,
  toFacilityChoices,
  type FacilityChoice,
} from '@/components/shell/facility-choice/facilityChoices';
import { FacilityChooser } from '@/components/shell/facility-choice/FacilityChooser';
import { isPlatformAdminUser } from '@/components/shell/facility-choice/financeCaps';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { platformFacilityContextApi, platformFacilityDirectoryApi } from '@/core/api/endpoints/platformFacilities';
import { fieldsOf, text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { useAuthStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';
import { BackNav } from '@/ui/BackNav';
import { EmptyState } from '@/ui/EmptyState';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Screen } from '@/ui/screens/Screen';

import { LabBoard } from './LabBoard';

const FRAME = { title: 'Lab orders', headerLeft: <BackNav />, headerRight: <HeaderActions /> };

/** The board of the person's own laboratory; an administrator of the platform chooses one to look at. */
export function LabIncomingScreen() {
  const facilityId = useFacilityId();
  const isPlatformAdmin = useAuthStore(({ user }) => isPlatformAdminUser(user));
  if (facilityId) return <LabBoard labId={facilityId} />;
  if (isPlatformAdmin) return <VisitedLaboratory />;
  return (
    <Screen {...FRAME}>
      <EmptyState
        emoji="🔬"
        title="No laboratory assigned"
        description="Your account isn't linked to a laboratory. Contact your admin."
      />
    </Screen>
  );
}

function VisitedLaboratory() {
  const current = useLoad('laboratory', loadCurrentLaboratory, { on: 'open' });
  // Null once the person has left a laboratory, which the server may still hold as theirs.
  const [chosen, setChosen] = useState<FacilityChoice | null>();
  const lab = chosen === undefined ? current.data : chosen;
  if (lab) {
    const visit = { name: lab.name ?? 'Laboratory', onLeave: () => setChosen(null) };
    return <LabBoard key={lab.facilityId} labId={lab.facilityId} visit={visit} />;
  }
  return (
    <Screen {...FRAME} scroll>
      {current.loading ? (
        <LoadingList count={2} />
      ) : (
        <FacilityChooser
          title="Choose a laboratory"
          description="Pick the laboratory whose incoming orders you want to see. This view is read-only."
          noun="laboratory"
          requireReason
          loadChoices={loadLaboratories}
          onChosen={async (choice, reason) => setChosen(await enter(choice, reason))}
        />
      )}
    </Screen>
  );
}

async function loadCurrentLaboratory(): Promise<FacilityChoice | null> {
  const context = fieldsOf(await platformFacilityContextApi.get());
  const facilityId = text(context.facilityId);
  return facilityId && context.facilityType === 'laboratory' ? { facilityId, name: text(context.facilityName) } : null;
}

const loadLaboratories = async () =>
  toFacilityChoices(
    await platformFacilityDirectoryApi.list({ type: 'laboratory', status: 'active', limit: MOST_CHOICES }),
  );

async function enter({ facilityId, name }: FacilityChoice, reason = ''): Promise<FacilityChoice> {
  const context = fieldsOf(await platformFacilityContextApi.select(facilityId, reason));
  return { facilityId: text(context.facilityId) ?? facilityId, name: text(context.facilityName, name) };
}
