import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { isRecord, listOf, type Loose } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { usePoll } from '@/core/data/usePoll';
import type { ReadResult } from '@/core/data/useReading';
import { rowsOf } from '@/core/rules/answers';
import { canManageAttentionFlags } from '@/core/rules/ward/attentionFlags';
import { inpatientAdmissionWritable, type AdmissionIds } from '@/core/rules/ward/inpatientAdmission';
import { canAuthorInpatientOrders } from '@/core/rules/ward/inpatientOrders';

import { loadBill, readClearance } from '../billing/bill';
import { loadFlags } from '../flags/flags';
import { readMedication } from '../medication/medication';
import { readNote } from '../notes/note';
import { loadOrders } from '../orders/orders';
import { permitted } from '../permitted';
import { may, type WardAction } from '../rights';
import { readReviewRequest } from '../tele-review/reviewRequest';
import { latestFirst, readAdmissionVitals } from '../vitals/reading';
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

const REFRESH_MS = 60_000;

export const READ_ONLY = 'The current admission is unavailable or read-only';

/**
 * Everything that the tabs of one admission show, read on focus and after each write. Each part is there as soon as its
 * own answer is, and one that hangs or fails holds up no other.
 */
export function useChart({ key, hospitalId, admissionId, role, isCentral, knownAs }: ChartScope) {
  const ids = { hospitalId, admissionId };
  const stay = useLoad(key, () => inpatientApi.admission(hospitalId, admissionId).then(readAdmissionOrNone), {
    fail: 'Could not load admission',
  });
  const timeline = useLoad(key, () => inpatientApi.timeline(hospitalId, admissionId).then(eachOf(readTimelineEntry)), {
    fail: 'Could not load the timeline',
  });
  const loadVitals = () => inpatientApi.getVitals(hospitalId, admissionId).then(eachOf(readAdmissionVitals));
  const vitals = useLoad(key, () => loadVitals().then(latestFirst), { fail: 'Could not load vitals' });
  const loadDoses = () => inpatientApi.medications(admissionId).then(eachOf(readMedication));
  const meds = useLoad(key, loadDoses, { fail: 'Could not load the medication record' });
  const notes = useLoad(key, () => inpatientApi.notes(hospitalId, admissionId).then(eachOf(readNote)), {
    fail: 'Could not load notes',
  });
  const reviews = useLoad(key, async () =>
    rowsOf(await inpatientApi.getCentralReviews(hospitalId, admissionId), readReviewRequest),
  );
  const bill = useLoad(key, () => loadBill(ids), { fail: 'Could not load the bill' });
  const deposits = useLoad(key, async () => listOf(await inpatientApi.deposits(hospitalId, admissionId), 'deposits'));
  const clearance = useLoad(key, () => inpatientApi.getClearance(hospitalId, admissionId).then(oneOf(readClearance)));
  const orders = useLoad(canAuthorInpatientOrders(role) ? key : null, () => loadOrders(ids), {
    fail: 'Could not load inpatient orders',
  });
  const flags = useLoad(canManageAttentionFlags(role) ? key : null, () => loadFlags(ids), {
    fail: 'Could not load attention flags',
  });
  const reads = [stay, timeline, vitals, meds, notes, reviews, bill, deposits, clearance, orders, flags];
  const readAll = async () => void (await Promise.all(reads.map(({ refresh }) => refresh())));
  // Colleagues, and the doctors who were asked, go on writing while a chart lies open at the bedside.
  usePoll(readAll, { interval: REFRESH_MS, pollKey: key, immediate: false });

  const admission = permitted(stay) ?? null;
  const blocker = admission ? undefined : stay.error?.message;
  const isWritable = inpatientAdmissionWritable(admission, blocker);
  return {
    hospitalId,
    admissionId,
    role,
    isCentral,
    admission,
    patientName: admission?.patientName ?? knownAs ?? 'Patient',
    isLoading: !admission && (stay.loading || stay.isRevalidating),
    blocker,
    isWritable,
    /** Whether this person can do that now. */
    allows: (action: WardAction) => isWritable && may(role, action),
    vitals: vitals.data ?? [],
    meds: meds.data ?? [],
    notes: notes.data ?? [],
    reviews: reviews.data ?? [],
    /** Nothing until it is known: a 0 would be taken for a balance. */
    bill: bill.data,
    depositCount: deposits.data?.length,
    clearance: clearance.data,
    /** How it stands with reading each of them, and what was read: nothing until then. */
    reads: { stay, timeline, vitals, meds, notes, reviews, bill } satisfies Record<string, ReadResult<unknown>>,
    orders,
    flags,
    reload: readAll,
    /** The same, but done as soon as the vitals are in. */
    reloadVitals: () => Promise.all(reads.map((read) => (read === vitals ? read.refresh() : void read.refresh()))),
    /** For after a write: the next one needn't wait for the chart, unless this one may have arrived. */
    reloadAfter: async (...tries: { isOpen: () => boolean }[]) => {
      const chart = readAll();
      if (tries.some((one) => one.isOpen())) await chart;
    },
    /** What the server has just confirmed of a dose counts at once. */
    setDose: (id: string, status: string) =>
      meds.update((held) => held.map((dose) => (dose.administrationId === id ? { ...dose, status } : dose))),
    /** How the server has a dose now, which the chart then shows too; nothing when it can't be read. */
    lookUpDose: async (id: string) => {
      const doses = await loadDoses().catch(() => undefined);
      if (doses) meds.update(() => doses);
      return doses?.find(({ administrationId }) => administrationId === id)?.status;
    },
  };
}

/** An answer of another form tells nothing: it is no empty list. */
const eachOf =
  <Entry>(read: (entry: Loose, place: number) => Entry) =>
  (answer: unknown): Entry[] => {
    if (!Array.isArray(answer)) throw new Error();
    return rowsOf(answer, read);
  };

const oneOf =
  <Entry>(read: (entry: Loose) => Entry) =>
  (answer: unknown): Entry => {
    if (!isRecord(answer)) throw new Error();
    return read(answer);
  };
