import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { extractBrief } from '@/components/queue/brief/intakeBrief';
import { consultationsApi } from '@/core/api/endpoints/consultations';
import { doctorApi } from '@/core/api/endpoints/doctors';
import { hasStatus } from '@/core/api/errors';
import { POLL_INTERVALS } from '@/core/api/settings';
import { isRecord, listOf, type Loose } from '@/core/base/readers';
import { timeOf } from '@/core/rules/answers';
import { useLoad } from '@/core/data/useLoad';
import { usePoll } from '@/core/data/usePoll';
import type { ReadResult } from '@/core/data/useReading';
import { keptFor } from '@/ui/sending/useKept';
import { useFront } from '@/ui/screens/useFront';

import { Differential } from '../copilot/Differential';
import { loadOrders, orderedAt, type OrderRow, type Orders, withSent } from '../orders/orders';
import { type ConsultationRecord, readConsultation, started } from './consultation';
import { createDraft, reopened, withRecord } from './draft';
import { type PatientSummary, readPatientSummary } from './patientSummary';

export type ConsultRecords = ReturnType<typeof useConsultRecords>;

/**
 * All that is read of one consultation. It is drawn as soon as it arrives; each time it does, the rest is read after it.
 * Whoever calls this is mounted under the consultation's id, so nothing here outlives it.
 */
export function useConsultRecords(id: string, clinicianId: string) {
  const [draft] = useState(() => keptFor(`consultation ${id}`, createDraft));
  useEffect(() => draft.setState(reopened), [draft]);
  const front = useFront();
  const [differential] = useState(() => new Differential(id, front.isInFront));
  useEffect(() => differential.watch(), [differential]);

  const record = useLoad(id, () => loadConsultation(id), { fail: 'Could not load consult' });
  const { consult, arrival } = record.data ?? {};
  const { update } = record;
  // Others go on while it lies open: the nurse measures, the laboratory releases.
  usePoll(record.reload, { interval: REFRESH_MS, pollKey: id, immediate: false, enabled: !!consult });
  const change = (changed: (consult: ConsultationRecord) => ConsultationRecord) =>
    update((held) => ({ ...held, consult: changed(held.consult) }));

  const brief = useLoad(id, async () => extractBrief(await doctorApi.brief(id)), { on: 'reload' });
  // The orders bring the summary too, but only with their lists: allergies don't wait for those.
  const firstSummary = useLoad(id, () => loadSummary(id), { on: 'reload' });
  const [heldSummary, holdSummary] = useState<PatientSummary>();
  const orders = useLoad(id, () => loadOrders(id, consult?.patientId, heldSummary), { on: 'reload' });
  const summary = orders.data?.summary ?? heldSummary ?? firstSummary.data;
  if (summary !== heldSummary) holdSummary(summary);
  const { update: updateFirstSummary } = firstSummary;
  const { update: updateOrders } = orders;
  /** Puts into the health record what has just been sent: reading it again may fail. */
  function changeSummary(change: (raw: Loose) => Loose) {
    const changed = (held?: PatientSummary) => held && readPatientSummary(change(held.raw), held.readAt);
    holdSummary(changed);
    updateFirstSummary(changed);
    updateOrders((held) => ({ ...held, summary: changed(held.summary) }));
  }
  const [sent, setSent] = useState<Orders>({ rx: [], labs: [] });
  const holdSent = (kind: keyof Orders, order: OrderRow) =>
    setSent((now) => ({ ...now, [kind]: [order, ...now[kind]] }));

  const isStarted = useRef(false);
  /** The doctor's own consultation begins by being opened. After a failure the next load tries again. */
  function autoStartConsult({ doctorId, isRunning, isDone, raw }: ConsultationRecord) {
    // To look at tomorrow's patient begins nothing. Who has joined the queue is there, however early.
    const isAhead = !raw.queueJoinedAt && (timeOf(raw.scheduledAt) ?? 0) > Date.now() + START_EARLY_MS;
    if (doctorId !== clinicianId || isRunning || isDone || isAhead || isStarted.current) return;
    isStarted.current = true;
    const begunAt = arrival;
    consultationsApi.setStatus(id, 'in_progress').then(
      // What has been read meanwhile knows better: the visit may be over.
      () => update((held) => (held.arrival === begunAt ? { ...held, consult: started(held.consult) } : held)),
      () => (isStarted.current = false),
    );
  }
  const onArrival = useEffectEvent(() => {
    if (!consult) return;
    draft.setState((typed) => withRecord(typed, consult));
    autoStartConsult(consult);
    if (!summary) void firstSummary.reload();
    void brief.reload();
    void orders.reload();
    void differential.load();
  });
  useEffect(() => onArrival(), [arrival]);

  // Also under the call's screen: the advice is ready when the doctor comes back.
  const isRunning = consult?.isRunning;
  useEffect(() => {
    if (!isRunning) return;
    const timer = setInterval(() => differential.scheduleDdxRefresh('poll_interval'), POLL_INTERVALS.ddx);
    return () => clearInterval(timer);
  }, [isRunning, differential]);

  const listed = withSent(orders.data, sent);
  const haveOrdersFailed = !!orders.error || (!!orders.data && !orders.data.summary);
  return {
    consult,
    arrival,
    /** When each part was last read that could not be read again; nothing for one that was never read. */
    outdated: [
      ...[record, brief].filter(hasFailed).map(({ updatedAt }) => updatedAt),
      ...(haveOrdersFailed && !orders.isRevalidating ? [summary?.readAt ?? null] : []),
    ],
    isRefreshing: record.isRevalidating,
    error: record.loading ? null : record.error,
    loadConsult: record.reload,
    change,
    brief: brief.data ?? NO_BRIEF,
    isBriefRead: !!brief.data || hasStatus(brief.error, 404),
    isBriefAwaited: !brief.data && !brief.error,
    reloadBrief: brief.reload,
    summary,
    changeSummary,
    orders: listed,
    /** Without those of the patient's record that belong elsewhere. */
    ownOrders: {
      rx: orderedAt(listed.rx, id, sent.rx, [consult?.prescriptionId]),
      labs: orderedAt(listed.labs, id, sent.labs, listOf(consult?.raw.labOrderIds)),
    },
    areOrdersAwaited: orders.loading,
    /** The lists may be incomplete. */
    haveOrdersFailed,
    sentPrescription: sent.rx[0],
    holdSent,
    reloadConsultOrders: orders.reload,
    draft,
    differential,
  };
}

const REFRESH_MS = 60_000;

/** Who comes that long before the appointment may be seen. */
const START_EARLY_MS = 1_800_000;

/** A 404 is an answer: there is none. */
const hasFailed = ({ error, loading }: ReadResult<unknown>) => !!error && !loading && !hasStatus(error, 404);

const NO_BRIEF = extractBrief(undefined);

let arrivals = 0;

/** `arrival` tells one answer from the next, also when both say the same. */
async function loadConsultation(id: string) {
  const answer = await consultationsApi.get(id);
  if (!isRecord(answer)) throw new Error('Could not load consult');
  return { consult: readConsultation(answer), arrival: ++arrivals };
}

async function loadSummary(id: string): Promise<PatientSummary | undefined> {
  const answer = await consultationsApi.patientSummary(id);
  return isRecord(answer) ? readPatientSummary(answer, Date.now()) : undefined;
}
