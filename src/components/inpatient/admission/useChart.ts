import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { getErrorMessage, isAmbiguousApiFailure } from '@/core/api/errors';
import { isRecord, listOf, type Loose } from '@/core/base/readers';
import { useLoad, useLoadParts } from '@/core/data/useLoad';
import { rowsOf } from '@/core/rules/answers';
import { canManageAttentionFlags } from '@/core/rules/ward/attentionFlags';
import { inpatientAdmissionWritable, type AdmissionIds } from '@/core/rules/ward/inpatientAdmission';
import { canAuthorInpatientOrders } from '@/core/rules/ward/inpatientOrders';

import { computeAdmissionNetDue, readBill, readClearance } from '../billing/bill';
import { loadFlags } from '../flags/flags';
import { readMedication } from '../medication/medication';
import { readNote } from '../notes/note';
import { loadOrders } from '../orders/orders';
import { may, type WardAction } from '../rights';
import { readReviewRequest } from '../tele-review/reviewRequest';
import { readAdmissionVitals } from '../vitals/reading';
import { readAdmissionOrNone, readTimelineEntry } from './admission';

export interface ChartScope extends AdmissionIds {
  key: string;
  role?: string;
  /** Works for the platform, and so opens the charts of any partner hospital. */
  isCentral: boolean;
  /** The patient's name as the opener knew it. */
  knownAs?: string;
}

export type Chart = ReturnType<typeof useChart>;

export const READ_ONLY = 'The current admission is unavailable or read-only';

/** Everything that the tabs of one admission show, read together on focus and after each write. */
export function useChart({ key, hospitalId, admissionId, role, isCentral, knownAs }: ChartScope) {
  const ids = { hospitalId, admissionId };
  const parts = useLoadParts(key, {}, partsOf(ids));
  const orders = useLoad(canAuthorInpatientOrders(role) ? key : null, () => loadOrders(ids), {
    fail: 'Could not load inpatient orders',
  });
  const flags = useLoad(canManageAttentionFlags(role) ? key : null, () => loadFlags(ids), {
    fail: 'Could not load attention flags',
  });

  const { data } = parts;
  const admission = data?.stay?.admission ?? null;
  const unanswered = !admission && data?.failed.stay && getErrorMessage(data.failed.stay, NO_ADMISSION);
  const blocker = data?.stay?.refusal ?? (unanswered || undefined);
  const isWritable = inpatientAdmissionWritable(admission, blocker);
  return {
    hospitalId,
    admissionId,
    role,
    isCentral,
    admission,
    patientName: admission?.patientName ?? knownAs ?? 'Patient',
    isLoading: !admission && (!data || parts.isRevalidating),
    blocker,
    isWritable,
    /** Whether this person can do that now. */
    allows: (action: WardAction) => isWritable && may(role, action),
    timeline: data?.timeline ?? [],
    vitals: data?.vitals ?? [],
    meds: data?.meds ?? [],
    notes: data?.notes ?? [],
    sectionErrors: {
      vitals: wordsOf(data?.failed.vitals, 'Could not load vitals'),
      meds: wordsOf(data?.failed.meds, 'Could not load the medication record'),
      notes: wordsOf(data?.failed.notes, 'Could not load notes'),
    },
    reviews: data?.reviews ?? [],
    bill: data?.bill ?? { ...computeAdmissionNetDue(undefined), debtorId: undefined },
    depositCount: data?.depositCount ?? 0,
    clearance: data?.clearance,
    orders,
    flags,
    reload: async () => void (await Promise.all([parts.reload(), orders.reload(), flags.reload()])),
  };
}

const NO_ADMISSION = 'Could not load admission';

/** A part that fails stays as it was. */
const partsOf = ({ hospitalId, admissionId }: AdmissionIds) => ({
  stay: () => loadStay(hospitalId, admissionId),
  timeline: () => inpatientApi.timeline(hospitalId, admissionId).then(eachOf(readTimelineEntry)),
  vitals: () => inpatientApi.getVitals(hospitalId, admissionId).then(eachOf(readAdmissionVitals)),
  meds: () => inpatientApi.medications(admissionId).then(eachOf(readMedication)),
  notes: () => inpatientApi.notes(hospitalId, admissionId).then(eachOf(readNote)),
  reviews: () =>
    inpatientApi.getCentralReviews(hospitalId, admissionId).then(
      (answer) => rowsOf(answer, readReviewRequest),
      () => [],
    ),
  bill: () => inpatientApi.getBill(hospitalId, admissionId).then(oneOf(readBill)),
  depositCount: async () => listOf(await inpatientApi.deposits(hospitalId, admissionId), 'deposits').length,
  clearance: () => inpatientApi.getClearance(hospitalId, admissionId).then(oneOf(readClearance)),
});

/** The server's no takes the admission away. Its silence doesn't: vitals go on being charted without a signal. */
async function loadStay(hospitalId: string, admissionId: string) {
  try {
    return { admission: readAdmissionOrNone(await inpatientApi.admission(hospitalId, admissionId)) };
  } catch (failure) {
    if (isAmbiguousApiFailure(failure)) throw failure;
    return { admission: null, refusal: getErrorMessage(failure, NO_ADMISSION) };
  }
}

/** An answer of another form is no news, and no failure to tell of. */
const NO_NEWS = new Error('The answer held nothing new');

const eachOf =
  <Entry>(read: (entry: Loose, place: number) => Entry) =>
  (answer: unknown): Entry[] => {
    if (!Array.isArray(answer)) throw NO_NEWS;
    return rowsOf(answer, read);
  };

const oneOf =
  <Entry>(read: (entry: Loose) => Entry) =>
  (answer: unknown): Entry => {
    if (!isRecord(answer)) throw NO_NEWS;
    return read(answer);
  };

const wordsOf = (failure: Error | undefined, fallback: string) =>
  failure && failure !== NO_NEWS ? getErrorMessage(failure, fallback) : undefined;
