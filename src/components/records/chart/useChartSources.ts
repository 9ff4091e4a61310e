import { consultationsApi } from '@/core/api/endpoints/consultations';
import { ehrApi } from '@/core/api/endpoints/healthRecords';
import { useLoad } from '@/core/data/useLoad';

import { joinCharts, readEhrChart, readSummaryChart } from './chart';

/**
 * The patient's record across facilities and, where the chart was opened from a consultation, that one's summary. Each is
 * there as soon as it has answered: known allergies don't wait for a slow list.
 */
export function useChartSources(patientId: string, consultationId = '') {
  const record = useLoad(patientId || null, () => ehrApi.getPatientRecords(patientId).then(readEhrChart), {
    fail: 'Could not load patient chart',
  });
  const summary = useLoad((patientId && consultationId) || null, () =>
    consultationsApi.patientSummary(consultationId).then(readSummaryChart),
  );
  const sources = [record, summary];
  const failed = sources.find(({ error }) => error);
  return {
    chart: joinCharts(record.data, summary.data ?? undefined),
    summary,
    isShown: !patientId || !!record.data || !!summary.data,
    isLoading: sources.some(({ loading }) => loading),
    isRefreshing: sources.some(({ isRefreshing }) => isRefreshing),
    /** The one that could not be read, or not again. */
    failed,
    hasFailed: !!failed,
    reload: () => Promise.all(sources.map(({ reload }) => reload())),
  };
}
