import { useState } from 'react';

import { readRadiologyResult, type RadiologyResult } from '@/components/consult/imaging/radiologyResult';
import { doctorApi } from '@/core/api/endpoints/doctors';
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { radImagingApi } from '@/core/api/endpoints/scanImages';
import { fieldsOf, isRecord } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import type { ReadResult } from '@/core/data/useReading';
import { recordsOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { useAction } from '@/ui/sending/useAction';

import { filled, readImagingOrder, type SummaryChart } from './chart';

export type ChartImaging = ReturnType<typeof useChartImaging>;

/** A chart's imaging: the consultation's, or without one what the doctor has ordered for this patient. */
export function useChartImaging(
  patientId: string,
  consultationId: string | undefined,
  summary: ReadResult<SummaryChart | null>,
) {
  const isDoctor = useAuthStore(({ user }) => user?.role === 'doctor');
  const own = useLoad(isDoctor && patientId && !consultationId ? patientId : null, () => loadOwnOrders(patientId));
  // The orders are there before their reports: a single one that hangs would hide them all.
  const resultIds = [...new Set(own.data?.flatMap(({ resultId }) => resultId ?? []))];
  // A new report takes none of the others off the screen while it is read.
  const reports = useLoad(resultIds.join() || null, async () => (await Promise.all(resultIds.map(loadReport))).flat(), {
    keep: true,
  });
  const [inspected, setInspected] = useState<RadiologyResult[]>([]);
  const { run, busy } = useAction();

  const source = consultationId ? summary : own;
  const listed = filled(summary.data?.reports, reports.data);
  return {
    reports: [...inspected.filter(({ id }) => !listed.some((report) => report.id === id)), ...listed],
    orders: filled(summary.data?.orders, own.data),
    isLoading: source.loading,
    hasFailed: source.error !== null,
    reload: () => Promise.all([own.reload(), reports.reload()]),
    isInspecting: (resultId: string) => busy(resultId),
    inspect: (resultId: string) =>
      void run(resultId, () => loadReport(resultId), { then: (found) => setInspected((held) => [...found, ...held]) }),
  };
}

const loadOwnOrders = async (patientId: string) =>
  recordsOf(fieldsOf(await doctorApi.myResults()).radiologyOrders)
    .filter((order) => firstStr(order.patientId) === patientId)
    .map(readImagingOrder);

/** The report with fresh links to its images; none when it can't be had, and its order then offers it again. */
async function loadReport(resultId: string): Promise<RadiologyResult[]> {
  const [report, renewed] = await Promise.all([
    radiologyStaffApi.result(resultId).catch(() => null),
    radImagingApi.getImages(resultId).catch(() => null),
  ]);
  if (!isRecord(report)) return [];
  const { images } = fieldsOf(renewed);
  return [readRadiologyResult({ resultId, ...report, ...(Array.isArray(images) && { images }) })];
}
