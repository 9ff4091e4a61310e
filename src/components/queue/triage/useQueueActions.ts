import { router } from 'expo-router';
import { useEffect, useRef, useState } from 'react';

import { consultationsApi } from '@/core/api/endpoints/consultations';
import { queueControlApi } from '@/core/api/endpoints/queueControl';
import { ApiError, getErrorMessage, hasStatus, isRefusal } from '@/core/api/errors';
import type { DeclineOutcome } from '@/core/rules/queue/queueLabels';
import { haptic } from '@/ui/haptic';
import { useFront } from '@/ui/screens/useFront';
import { useAction } from '@/ui/sending/useAction';
import { sheetsOpen } from '@/ui/toast';

import { openConsult } from '../links';
import { isHeldBy, type QueueRow, shownNameOf } from '../queueRow';
import { resolveProClaimRecovery, type ClaimRecovery } from './claimRecovery';
import { hindranceIn } from './lineStep';
import { isQueuePatientOnline } from './queueOrder';
import type { QueueViewer } from './queueViewer';

export interface ClaimRefusal {
  rowId: string;
  text: string;
  recovery?: ClaimRecovery;
}

/** Of `useDraft`: what was typed is kept until it was sent. */
type SendTyped = (write: () => Promise<unknown>) => Promise<unknown>;

export type QueueActions = ReturnType<typeof useQueueActions>['actions'];

/** What can be done with a patient in the queue, and which sheet is open for whom. */
export function useQueueActions(viewer: QueueViewer, refresh: () => Promise<void>) {
  // Each opening reads the brief anew, also of the patient who is open already.
  const [briefed, setBriefed] = useState<{ row: QueueRow; opening: number }>();
  const [holding, setHolding] = useState<QueueRow>();
  const [declining, setDeclining] = useState<{ row: QueueRow; outcome?: DeclineOutcome }>();
  const [refusal, setRefusal] = useState<ClaimRefusal>();
  const { run, busy } = useAction();
  const front = useFront();
  const onShow = useRef<string>(undefined);
  const shownId = (briefed?.row ?? holding ?? declining?.row)?.id;
  useEffect(() => void (onShow.current = shownId), [shownId]);
  /** A claimed patient never opens over another one, nor over a sheet about another one's refill or past visit. */
  const mayOpen = ({ id }: QueueRow) => front.isInFront() && (onShow.current ? onShow.current === id : !sheetsOpen());

  const openBrief = (row: QueueRow) => setBriefed((open) => ({ row, opening: (open?.opening ?? 0) + 1 }));
  // A late answer about one patient must not close the sheet of the next.
  const closeBriefOf = ({ id }: QueueRow) => setBriefed((open) => (open?.row.id === id ? undefined : open));

  const claim = (row: QueueRow) => {
    setRefusal(undefined);
    void run(`claim ${row.id}`, () => consultationsApi.claim(row.id), {
      about: shownNameOf(row),
      ok: () => {
        if (!mayOpen(row)) return `${shownNameOf(row)} is claimed, and waits among your patients`;
        return isQueuePatientOnline(row, Date.now())
          ? 'Claimed — opening consult'
          : 'Claimed & notified patient — opening consult for follow-up';
      },
      word: (failure) => refusalOf(failure, row).text,
      refresh,
      then: () => closeBriefOf(row),
      otherwise: (failure) => {
        setRefusal(refusalOf(failure, row));
        if (isTaken(failure)) closeBriefOf(row);
        if (isRefusal(failure)) void refresh();
      },
      open: () => mayOpen(row) && openConsult(row.id),
    });
  };

  const hold = (row: QueueRow, reason: string, notes: string, send: SendTyped) =>
    void run(`hold ${row.id}`, () => send(() => queueControlApi.hold(row.id, reason, notes || undefined)), {
      check: () => hindranceIn(row, viewer),
      about: shownNameOf(row),
      ok: 'Patient placed on 15m hold',
      fail: 'Could not place patient on hold',
      refresh,
      then: () => {
        setHolding((open) => (open?.id === row.id ? undefined : open));
        closeBriefOf(row);
      },
    });

  const restore = (row: QueueRow) =>
    void run(`hold ${row.id}`, () => queueControlApi.reconnect(row.id), {
      about: shownNameOf(row),
      ok: 'Patient restored to active waiting line',
      fail: 'Could not restore patient to queue',
      refresh,
      then: () => closeBriefOf(row),
    });

  const requeue = (row: QueueRow) => {
    const { id, queueId } = row;
    if (!queueId) return;
    void run(`requeue ${id}`, () => queueControlApi.requeue(queueId), {
      about: shownNameOf(row),
      ok: 'Patient re-queued to the back of the line',
      fail: 'Could not re-queue patient',
      refresh,
      then: () => closeBriefOf(row),
    });
  };

  const recover = ({ kind, route }: ClaimRecovery, row?: QueueRow) => {
    if (route) {
      setBriefed(undefined);
      router.push(route);
    } else if (kind === 'brief' && row) openBrief(row);
    else if (kind === 'restore' && row) restore(row);
    else void refresh();
  };

  const actions = {
    open: (row: QueueRow) => (isHeldBy(row, viewer.id) || viewer.isNurse ? openConsult(row.id) : openBrief(row)),
    closeBrief: () => setBriefed(undefined),
    claim,
    recover,
    dismissRefusal: () => setRefusal(undefined),
    askHold: (row?: QueueRow) => setHolding(row),
    hold,
    restore,
    requeue,
    askDecline: (row: QueueRow, outcome?: DeclineOutcome) => {
      haptic.select();
      setBriefed(undefined);
      setDeclining({ row, outcome });
    },
    closeDecline: () => setDeclining(undefined),
    isClaiming: ({ id }: QueueRow) => busy(`claim ${id}`),
    /** Holding and restoring one patient wait for each other. */
    isHolding: ({ id }: QueueRow) => busy(`hold ${id}`),
    isRequeuing: ({ id }: QueueRow) => busy(`requeue ${id}`),
  };
  return { actions, briefed, holding, declining, refusal };
}

const isTaken = (failure: unknown) => hasStatus(failure, 409);

function refusalOf(failure: unknown, { id }: QueueRow): ClaimRefusal {
  const fallback = isTaken(failure) ? 'Already claimed by another clinician' : 'Could not claim patient';
  const text = getErrorMessage(failure, fallback);
  const recovery = resolveProClaimRecovery({
    canClaim: false,
    claimBlockedCode: failure instanceof ApiError ? failure.code : undefined,
    claimBlockedReason: text,
    consultationId: id,
  });
  return { rowId: id, text, recovery };
}
