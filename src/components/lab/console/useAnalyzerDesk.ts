import { useState } from 'react';

import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { listOf } from '@/core/base/readers';
import { useLoadParts } from '@/core/data/useLoad';
import type { PollResult } from '@/core/data/usePoll';
import { recordsOf, wordOf } from '@/core/rules/answers';
import { isProcessed, type LabOrder } from '@/core/rules/lab/labOrder';
import { firstStr } from '@/core/rules/words';
import { useAction } from '@/ui/sending/useAction';

export type AnalyzerDesk = ReturnType<typeof useAnalyzerDesk>;

/** Analyzer runs that matched no order, and conflicts that offline collections left behind. Without a lab, none. */
export function useAnalyzerDesk(
  labId: string | null,
  { data: orders = [], refresh: refreshOrders }: PollResult<LabOrder[]>,
) {
  const lab = labId ?? '';
  const parts = { runs: () => loadUnmatchedRuns(lab), conflicts: () => loadSyncConflicts(lab) };
  const { data, reload } = useLoadParts(labId, {}, parts, { on: 'open' });
  const { runs, conflicts, failed } = data ?? {};
  const { run, busy } = useAction({ exclusive: true });
  const [isOpen, setOpen] = useState(false);
  const [target, setTarget] = useState('');

  const open = () => {
    setOpen(true);
    void reload();
  };
  const orderId = target.trim();
  /** Its values would take a finished order back into validation. */
  const isFinished = orders.some((order) => [order.id, order.orderNumber].includes(orderId) && isProcessed(order));
  const claim = (runId: string) =>
    run(runId, () => laboratoryApi.claimUnmatchedRun(lab, runId, { orderId }), {
      check: () => !orderId && 'Enter the target Order ID before claiming an analyzer run',
      step: { by: orderId, fault: isFinished && 'This order is finished, and takes no more values.' },
      ok: 'Analyzer run claimed to order (awaiting validation)',
      fail: 'Could not claim analyzer run',
      // The next order may be typed by then.
      then: () => setTarget((now) => (now === target ? '' : now)),
      refresh: () => Promise.all([reload(), refreshOrders()]),
    });
  const resolve = (conflictId: string) =>
    run(conflictId, () => laboratoryApi.resolveSyncConflict(lab, conflictId, { resolutionNote: RESOLUTION }), {
      ok: 'Sync conflict resolved',
      fail: 'Could not resolve sync conflict',
      refresh: reload,
    });

  return {
    /** Absent until it is known what there is. */
    runs,
    conflicts,
    hasFailed: Boolean(failed?.runs || failed?.conflicts),
    reload,
    isOpen,
    open,
    close: () => setOpen(false),
    target,
    setTarget,
    claim,
    resolve,
    busy,
  };
}

const RESOLUTION = 'Verified and reconciled from mobile lab console';

const loadUnmatchedRuns = async (labId: string) =>
  recordsOf(await laboratoryApi.getUnmatchedRuns(labId))
    .filter(({ status }) => status !== 'claimed')
    .map((run) => ({
      id: wordOf(run.runId),
      instrument: firstStr(run.instrumentName) ?? 'Analyzer',
      barcode: wordOf(run.sampleBarcode, run.runId),
      analytes: listOf(run.analytes).length,
    }));

const loadSyncConflicts = async (labId: string) =>
  recordsOf(await laboratoryApi.getSyncConflicts(labId))
    .filter(({ status }) => status !== 'resolved')
    .map((conflict) => ({
      id: wordOf(conflict.conflictId),
      subject: wordOf(conflict.orderId, conflict.conflictId),
      summary: firstStr(conflict.summary),
    }));
