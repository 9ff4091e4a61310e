import { laboratoryApi, type LabResultSubmission } from '@/core/api/endpoints/laboratory';
import { getErrorCode, getErrorMessage, isRefusal } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import type { LabOrder } from '@/core/rules/lab/labOrder';
import { firstStr } from '@/core/rules/words';
import { filePart } from '@/platform/filePart';
import { imagePicker } from '@/platform/imagePicker';
import type { Once } from '@/ui/sending/Hand';

import { lookupReferenceRange } from './referenceRanges';

export type LabResultEntryRow = Required<LabResultSubmission['tests'][number]>;

export interface LabResultAttachment {
  uri: string;
  name: string;
  mimeType: string;
}

export interface ResultEntry {
  rows: LabResultEntryRow[];
  attachments: LabResultAttachment[];
}

export const blankRowsOf = ({ testNames }: LabOrder): LabResultEntryRow[] =>
  (testNames.length ? testNames : ['General result']).map((testName) => ({
    testName,
    value: '',
    unit: '',
    referenceRange: lookupReferenceRange(testName),
    status: 'normal',
    notes: '',
  }));

export const pickReportImages = async (): Promise<LabResultAttachment[]> =>
  (await imagePicker.pickSeveral({ quality: 0.7 })).map(({ uri, name, type }, place) => ({
    uri,
    name: name ?? `report_${place}.jpg`,
    mimeType: type,
  }));

const ALREADY_STORED = ['ALREADY_COMPLETED', 'AWAITING_VALIDATION'];

/** Gives one order's way of submitting, which yields the result's id where the server names it. */
export function resultSubmitter() {
  // "Already stored" is good news only about an earlier try with these very values: else others stand, not these.
  const unanswered = new Set<string>();

  return async (order: LabOrder, { rows, attachments }: ResultEntry, once: Once): Promise<string | undefined> => {
    const tests = rows.map(flagged);
    const attachedFiles = attachments.map(({ name, mimeType }) => ({ name, mimeType }));
    if (attachments.length) await once(attachments, () => upload(order.id, attachments));
    const values = JSON.stringify(tests);
    const answer = await laboratoryApi
      .submitResults(order.id, { tests, status: 'qc_pending', ...(attachments.length && { attachedFiles }) })
      .catch((failure: unknown) => {
        const isOwn = unanswered.size === 1 && unanswered.has(values);
        if (isOwn && ALREADY_STORED.includes(getErrorCode(failure) ?? '')) return;
        if (!isRefusal(failure)) unanswered.add(values);
        throw failure;
      });
    const { resultId, data } = fieldsOf(answer);
    return firstStr(resultId, fieldsOf(data).resultId, order.resultId);
  };
}

/** A test that was left blank is not a normal one. */
const flagged = ({ status, ...row }: LabResultEntryRow) =>
  row.value.trim() || status !== 'normal' ? { ...row, status } : row;

async function upload(orderId: string, attachments: LabResultAttachment[]) {
  try {
    const form = new FormData();
    for (const { uri, name, mimeType } of attachments) form.append('files', await filePart(uri, name, mimeType));
    await laboratoryApi.uploadAttachments(orderId, form);
  } catch (failure) {
    throw new Error(
      getErrorMessage(failure, 'The attached files did not upload. Nothing was submitted — please try again.'),
    );
  }
}
