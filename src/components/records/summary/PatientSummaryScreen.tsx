import { patientSummaryKey } from '@/components/queue/visit/patientSummaryKey';
import { consultationsApi } from '@/core/api/endpoints/consultations';
import { text } from '@/core/base/readers';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { Freshness } from '@/ui/Freshness';
import { RecordState } from '@/ui/lists/RecordState';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';

import { PatientSummaryView } from './PatientSummaryView';
import { readSummaryRecord } from './summaryRecord';

/** The patient of one consultation. Once seen, it can be read without a network too. */
export function PatientSummaryScreen() {
  const id = text(useRouteParams().id) ?? '';
  const summary = useCachedQuery(patientSummaryKey(id), () =>
    consultationsApi.patientSummary(id).then(readSummaryRecord),
  );
  return (
    <Screen scroll gap="md" title="Patient details" subtitle="Identity & prior essential records" back="/(tabs)">
      <Freshness of={summary} offline="You're offline — showing last synced details" />
      {/* A refusal is told like any other failure: what is kept stays readable. */}
      <RecordState of={{ ...summary, accessError: null }} skeletons={4} whenStale="nothing">
        {(record) => (
          <PatientSummaryView key={record.patient.patientId} summary={record} onRefreshSummary={summary.refresh} />
        )}
      </RecordState>
    </Screen>
  );
}
