import { inWords } from '@/core/rules/words';
import { type Step, stepOn } from '@/ui/step';

import { fetchFacilityQueueRows, fetchOwnConsultationRows, isClosed, isHeldBy, type QueueRow } from '../queueRow';
import type { QueueViewer } from './queueViewer';

export const fetchQueue = ({ readsFacility }: QueueViewer): Promise<QueueRow[]> =>
  readsFacility ? fetchFacilityQueueRows() : fetchOwnConsultationRows();

/** A step with a patient in the line. A colleague may have called them in since: that visit is none to close or to move. */
export const lineStep = (row: QueueRow, viewer: QueueViewer): Step =>
  stepOn<QueueRow | undefined>(
    row,
    (now) => ({ by: now?.doctorId ?? '', fault: hindranceIn(now, viewer) }),
    async () => (await fetchQueue(viewer)).find(({ id }) => id === row.id),
  );

function hindranceIn(row: QueueRow | undefined, { id }: QueueViewer): string | undefined {
  if (!row) return 'This patient is not in the queue any more. Nothing was sent.';
  if (isClosed(row)) return `This visit is “${inWords(row.status)}” by now. Nothing was sent.`;
  return row.doctorId && !isHeldBy(row, id) ? 'A colleague has this patient by now. Nothing was sent.' : undefined;
}
