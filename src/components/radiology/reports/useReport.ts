import { useState } from 'react';

import { readRadiologyImages } from '@/components/consult/imaging/radiologyResult';
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { radImagingApi } from '@/core/api/endpoints/scanImages';
import { isRecord, text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { usePoll } from '@/core/data/usePoll';
import { firstStr } from '@/core/rules/words';
import { stepOn } from '@/ui/sending/step';
import { useRecordFields } from '@/ui/sending/useRecordFields';

import { isReleased, type RadiologyOrder } from '../order/radiologyOrder';
import { useRadiologyRights } from '../order/useRadiologyRights';
import { readReportTexts, type ReportTexts } from './reportTexts';

export type Report = ReturnType<typeof useReport>;

const NO_TEXTS = readReportTexts(undefined);

/** An order's report with its scans, and its editor: what is typed and not yet saved, over the text as it is now. */
export function useReport({ id, resultId, reportStatus }: RadiologyOrder) {
  const report = usePoll(() => loadResult(resultId), {
    interval: 20_000,
    pollKey: resultId,
    enabled: !!resultId,
  });
  const scans = useLoad(resultId || null, async () => readRadiologyImages(await radImagingApi.getImages(resultId)), {
    on: 'open',
  });

  const result = report.data;
  // A first report has no id to be read by until the order names it.
  const [saved, setSaved] = useState<ReportTexts>();
  const known = result?.texts ?? saved;
  const texts = known ?? NO_TEXTS;
  // Who examines is told on the order's screen that such a text waits there. Nobody else may come back to one, and release it.
  const subject = useRadiologyRights()('examine') ? `imaging report ${id}` : undefined;
  const editor = useRecordFields(texts, subject, !!known);
  const markSaved = (texts: ReportTexts) => {
    setSaved(texts);
    if (result) report.update((held) => ({ ...held, texts }));
    editor.reset();
  };
  const status = result?.status ?? reportStatus;
  const isUnread = !!resultId && !known;
  const reload = () => Promise.all([resultId ? report.refresh() : undefined, scans.reload()]);
  return {
    result,
    texts,
    images: scans.data ?? [],
    status,
    failure: (!result && report.error) || (!scans.data && scans.error),
    hasImages: scans.data !== undefined,
    reload,
    editor,
    markSaved,
    hasUnsaved: !isReleased(status) && Object.keys(editor.changed).length > 0,
    /** For what sends the report without showing it. What was signed is changed by an amendment alone. */
    latest: isReleased(status) ? texts : editor.fields,
    /** Why the text can't be changed or released yet: blanks would go out over it. */
    hold: isUnread ? (report.loading ? 'Reading the latest text…' : 'Latest text not read') : '',
    isUnread: isUnread && !report.loading,
  };
}

type Result = Awaited<ReturnType<typeof loadResult>>;

/** A report is signed, amended and passed on as it is on show, and released once. */
export const releaseStep = (resultId: string, result?: Result) =>
  result &&
  stepOn(
    result,
    ({ status, texts }) => ({
      by: texts,
      fault: isReleased(status) && 'This report has been signed off already. Nothing was sent.',
    }),
    () => loadResult(resultId),
  );

export const releasedStep = (resultId: string, result?: Result) =>
  result &&
  stepOn(
    result,
    ({ status, texts }) => ({ by: [status, texts] }),
    () => loadResult(resultId),
  );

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
