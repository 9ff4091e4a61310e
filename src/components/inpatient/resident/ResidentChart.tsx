import { router } from 'expo-router';
import { useState } from 'react';

import { careHomeApi } from '@/core/api/endpoints/careHomes';
import { text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { usePoll } from '@/core/data/usePoll';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Freshness } from '@/ui/Freshness';
import { Kept } from '@/ui/Kept';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { SegmentedTabs } from '@/ui/SegmentedTabs';

import { AlertStrip } from '../AlertStrip';
import { ChartPlaceholder } from '../ChartPlaceholder';
import { PatientScreen } from '../PatientScreen';
import { permitted } from '../permitted';
import { readResident, type ResidentIds, type ResidentTabProps } from './resident';
import { ResidentCare } from './ResidentCare';
import { ResidentMeds } from './ResidentMeds';
import { ResidentNotes } from './ResidentNotes';
import { ResidentVitals } from './ResidentVitals';

const REFRESH_MS = 60_000;

/** The chart of one care-home resident. */
export function ResidentChart() {
  const params = useRouteParams();
  const ids = { careHomeId: useFacilityId(), residentId: text(params.id) ?? '' };
  return <OpenChart key={`${ids.careHomeId} ${ids.residentId}`} ids={ids} knownAs={text(params.name)} />;
}

function OpenChart({ ids, knownAs }: { ids: ResidentIds; knownAs?: string }) {
  const { careHomeId, residentId } = ids;
  const load = async () => readResident(await careHomeApi.resident(careHomeId, residentId));
  const read = useLoad(careHomeId || null, load, { fail: 'Could not load resident' });
  const { error, loading, reload } = read;
  // Colleagues go on caring while a chart lies open.
  usePoll(reload, { interval: REFRESH_MS, pollKey: residentId, immediate: false });
  const resident = permitted(read);
  const failure = careHomeId ? !loading && error?.message : 'No facility is linked to your account.';
  const openCarePlan = () =>
    router.push({
      pathname: '/care-plan/[patientId]',
      params: { patientId: residentId, resourceKind: 'resident', careHomeId, residentId },
    });
  return (
    <PatientScreen
      name={resident?.name ?? knownAs ?? 'Resident'}
      subtitle={resident?.place}
      link={{ label: 'Care Plan', onPress: openCarePlan }}
    >
      {resident && <Freshness of={read} offline="You're offline — showing this chart as last read" />}
      {resident && <Tabs ids={ids} resident={resident} reload={reload} />}
      {!resident && <ChartPlaceholder failure={failure} onRetry={reload} />}
    </PatientScreen>
  );
}

function Tabs(props: ResidentTabProps) {
  const { vitals, tasks, medications, addendums, incidents, codeStatus, allergies } = props.resident;
  const [tab, setTab] = useState<'vitals' | 'care' | 'meds' | 'notes'>('vitals');
  return (
    <>
      <SegmentedTabs
        wraps
        options={[
          { value: 'vitals', label: 'Vitals', badge: vitals.length },
          { value: 'care', label: 'Care plan', badge: tasks.length },
          { value: 'meds', label: 'Meds', badge: medications.length },
          { value: 'notes', label: 'Notes', badge: addendums.length + incidents.length },
        ]}
        value={tab}
        onChange={setTab}
      />
      <AlertStrip codeStatus={codeStatus} allergies={allergies} />
      <Kept shown={tab === 'vitals'}>
        <ResidentVitals {...props} />
      </Kept>
      <Kept shown={tab === 'care'}>
        <ResidentCare {...props} />
      </Kept>
      {tab === 'meds' && <ResidentMeds {...props} />}
      <Kept shown={tab === 'notes'}>
        <ResidentNotes {...props} />
      </Kept>
    </>
  );
}
