/*
 * Loads one prescription from the endpoint that fits the signed-in user's view and hands it to
 * OpenPrescription, together with the means to read it again. Route id, view and facility make up
 * one scope, which keys both the load and the open prescription. An answer without any fields
 * counts as no prescription: the load gets null for it, while a caller of readNow gets a thrown
 * 404.
 */
import { pharmacyExtraApi } from '@/core/api/endpoints/pharmacyDesk';
import { ApiError } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { type Prescription, readPrescription } from '@/core/rules/clinical/prescription';
import { firstStr } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';
import { BackNav } from '@/ui/BackNav';
import { RecordState } from '@/ui/lists/RecordState';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { Subject } from '@/ui/Subject';

import { type PrescriptionView, viewOf } from '../status';
import { OpenPrescription } from './OpenPrescription';

/** One prescription, as the central reviewer, its prescriber or the dispensing site sees it. */
export function PrescriptionDetail() {
  const id = firstStr(useRouteParams().id) ?? '';
  const view = useAuthStore(({ user }) => viewOf(user));
  const facilityId = useFacilityId();
  // The same id comes from a different endpoint for each view, and for a site from its own
  // facility, so 'site:f1:p9' and 'central:f1:p9' must not share a load. As the key of
  // OpenPrescription, a changed scope also remounts it, so local state can't carry over to another
  // prescription.
  const scope = `${view}:${facilityId}:${id}`;
  const read = useLoad(scope, () => loadPrescriptionDetail(view, facilityId, id), {
    fail: 'Could not load prescription',
  });
  return (
    <Screen scroll title={read.data?.patientName ?? 'Patient'} subtitle={read.data?.number} headerLeft={<BackNav />}>
      <RecordState
        of={read}
        skeletons={2}
        whenRefused="banner"
        // The PIN of a transfer, say, whose answer was lost.
        drawsGone
        fail="Could not load prescription"
        missing={{
          emoji: '🔍',
          title: NOT_FOUND,
          actionLabel: 'Try again',
          onAction: () => void read.reload(),
        }}
      >
        {(prescription, isGone) => (
          <Subject name={prescription.patientName} inSheets>
            <OpenPrescription
              key={scope}
              prescription={prescription}
              isGone={isGone}
              reads={{
                readAt: read.updatedAt,
                reload: read.reload,
                // The updater gives back the data it was given, so what is on show stays the same.
                outdate: () => read.update((now) => now),
                // The result goes straight to the caller and isn't written to the load's data.
                readNow: async () => (await loadPrescriptionDetail(view, facilityId, id)) ?? notFound(),
              }}
              view={view}
              facilityId={facilityId}
            />
          </Subject>
        )}
      </RecordState>
    </Screen>
  );
}

const NOT_FOUND = 'Prescription not found for your pharmacy.';

/**
 * It only throws, so its return type is never and readNow's type stays a Prescription without
 * null.
 */
const notFound = () => {
  throw new ApiError(404, NOT_FOUND);
};

async function loadPrescriptionDetail(
  view: PrescriptionView,
  facilityId: string,
  id: string,
): Promise<Prescription | null> {
  // A site's request needs its facility, so it stops here before anything is sent. The other two
  // views don't use facilityId.
  if (view === 'site' && !facilityId) {
    throw new Error("Your account isn't linked to a pharmacy facility. Contact your admin.");
  }
  // The entries are functions, so only the one picked by view sends its request.
  const answer = await {
    central: () => pharmacyExtraApi.platformPrescription(id),
    prescriber: () => pharmacyExtraApi.prescriberPrescription(id),
    site: () => pharmacyExtraApi.prescription(facilityId, id),
  }[view]();
  // Every write goes to the prescription that was asked for, whatever id its record carries.
  return Object.keys(fieldsOf(answer)).length ? { ...readPrescription(answer), id } : null;
}
