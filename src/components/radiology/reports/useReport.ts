import { useState } from 'react';

import { readRadiologyImages } from '@/components/consult/imaging/radiologyResult';
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { radImagingApi } from '@/core/api/endpoints/scanImages';
import { isRecord, text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { usePoll } from '@/core/data/usePoll';
import { firstStr } from '@/core/rules/words';
import { stepOn } from '@/ui/step';
import { useRecordFields } from '@/ui/useRecordFields';

import { isReleased } from '../order/radiologyOrder';
import type { OrderDesk } from '../order/useOrderDesk';
import { useRadiologyRights } from '../order/useRadiologyRights';
import { readReportTexts, type ReportTexts } from './reportTexts';

export type Report = ReturnType<typeof useReport>;

const NO_TEXTS = readReportTexts(undefined);

/**
 * An order's report with its scans, and its editor: what is typed and not yet saved, over the text as it is now. While a
 * sheet is open that can change or release it, the text counts only once it has been read since.
 */
export function useReport({ order: { id, resultId, reportStatus }, sheet }: OrderDesk) {
  const isEditing = sheet === 'report' || sheet === 'signoff' || sheet === 'amend';
  const report = usePoll(() => loadResult(resultId), {
    interval: 20_000,
    pollKey: resultId,
    enabled: !!resultId,
  });
  const readAnew = async () => {
    const latest = await loadResult(resultId);
    report.update(() => latest);
    return latest;
  };
  const onOpening = useLoad(isEditing && resultId ? `${sheet} ${resultId}` : null, readAnew, { on: 'open' });
  const scans = useLoad(resultId || null, async () => readRadiologyImages(await radImagingApi.getImages(resultId)), {
    on: 'open',
  });

  // Where the first read has failed, blanks would go out over the report's text until the next one.
  const result = report.data ?? onOpening.data;
  // A first report has no id to be read by until the order names it.
  const [saved, setSaved] = useState<ReportTexts>();
  const texts = result?.texts ?? saved;
  // Who examines is told on the order's screen that such a text waits there. Nobody else may come back to one, and release it.
  const subject = useRadiologyRights()('examine') ? `imaging report ${id}` : undefined;
  const editor = useRecordFields(texts ?? NO_TEXTS, subject, !!texts);
  const markSaved = (texts: ReportTexts) => {
    setSaved(texts);
    if (report.data) report.update((held) => ({ ...held, texts }));
    editor.reset();
  };
  const status = result?.status ?? reportStatus;
  /** What is typed, over the text as it is by now: for what sends the report without showing it first. */
  const latestTexts = async () => {
    if (!resultId) return editor.fields;
    const latest = await loadResult(resultId);
    // What was signed is changed by an amendment alone.
    return isReleased(latest.status) ? latest.texts : { ...latest.texts, ...editor.changed };
  };
  const reload = () => Promise.all([onOpening.reload(), resultId ? report.refresh() : undefined, scans.reload()]);
  return {
    result,
    images: scans.data ?? [],
    status,
    failure: (!report.data && report.error) || (!scans.data && scans.error),
    hasImages: scans.data !== undefined,
    reload,
    editor,
    markSaved,
    hasUnsaved: !isReleased(status) && Object.keys(editor.changed).length > 0,
    latestTexts,
    /** Why the text can't be changed or released just now: a correction that hasn't been read would be lost. */
    hold: resultId && !onOpening.data ? (onOpening.loading ? 'Reading the latest text…' : 'Latest text not read') : '',
    isUnread: !!onOpening.error && !onOpening.loading,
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
