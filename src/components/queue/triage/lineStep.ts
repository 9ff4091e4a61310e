import { inWords } from '@/core/rules/words';
import { type Step, stepInList } from '@/ui/sending/step';

import { fetchFacilityQueueRows, fetchOwnConsultationRows, isClosed, isHeldBy, type QueueRow } from '../queueRow';
import type { QueueViewer } from './queueViewer';

export const fetchQueue = ({ readsFacility }: QueueViewer): Promise<QueueRow[]> =>
  readsFacility ? fetchFacilityQueueRows() : fetchOwnConsultationRows();

export const endInLine = (row: QueueRow, viewer: QueueViewer): Step =>
  stepInList(
    row,
    (now) => ({ by: now.doctorId ?? '', fault: hindranceIn(now, viewer) }),
    () => fetchQueue(viewer),
    'This patient is not in the queue any more.',
  );

/** A colleague may have called the patient in since: that visit is none to hold or to close. */
export function hindranceIn(row: QueueRow, { id }: QueueViewer): string | undefined {
  if (isClosed(row)) return `This visit is “${inWords(row.status)}” by now. Nothing was sent.`;
  return row.doctorId && !isHeldBy(row, id) ? 'A colleague has this patient by now. Nothing was sent.' : undefined;
}
