import { useState } from 'react';

import { readRadiologyImages } from '@/components/consult/imaging/radiologyResult';
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { radImagingApi } from '@/core/api/endpoints/scanImages';
import { isRecord, text } from '@/core/base/readers';
import { useLoadParts } from '@/core/data/useLoad';
import { firstStr } from '@/core/rules/words';

import type { RadiologyOrder } from '../order/radiologyOrder';
import { readReportTexts, type ReportTexts } from './reportTexts';

export type Report = ReturnType<typeof useReport>;

/** An order's report with its scans, and its editor: what is typed and not yet saved, over the text last known. */
export function useReport({ resultId, reportStatus }: RadiologyOrder) {
  const parts = {
    result: () => loadResult(resultId),
    images: async () => readRadiologyImages(await radImagingApi.getImages(resultId)),
  };
  const { data, reload, update } = useLoadParts(resultId || null, {}, parts, { on: 'open' });
  const { result, images = [] } = data ?? {};
  // A first report has no id to be read by until the order names it.
  const [saved, setSaved] = useState<ReportTexts>();
  const [unsaved, setUnsaved] = useState<Partial<ReportTexts>>({});

  const markSaved = (texts: ReportTexts) => {
    update((held) => ({ ...held, result: held.result && { ...held.result, texts } }));
    setSaved(texts);
    setUnsaved((now) => (now === unsaved ? {} : now));
  };
  return {
    result,
    images,
    status: result?.status ?? reportStatus,
    hasFailed: Object.keys(data?.failed ?? {}).length > 0,
    hasImages: data?.images !== undefined,
    reload,
    texts: { ...(result?.texts ?? saved ?? readReportTexts(undefined)), ...unsaved },
    /** There is a report whose text hasn't arrived: saving now would put blanks in its place. */
    isUnread: !!resultId && !result && !saved,
    unsaved,
    edit: (name: keyof ReportTexts, typed: string) => setUnsaved((now) => ({ ...now, [name]: typed })),
    markSaved,
  };
}

export async function loadResult(resultId: string) {
  const result = await radiologyStaffApi.result(resultId);
  if (!isRecord(result)) throw new Error('Could not load the report');
  return {
    texts: readReportTexts(result),
    status: text(result.reportStatus),
    score: firstStr(result.standardizedScore),
    scoreSystem: text(result.standardizedScoreSystem),
  };
}
