import { inWords } from '@/core/rules/words';
import { type Step, stepInList, stepOn } from '@/ui/step';

import { fetchFacilityQueueRows, fetchOwnConsultationRows, isClosed, isHeldBy, type QueueRow } from '../queueRow';
import type { QueueViewer } from './queueViewer';

export const fetchQueue = ({ readsFacility }: QueueViewer): Promise<QueueRow[]> =>
  readsFacility ? fetchFacilityQueueRows() : fetchOwnConsultationRows();

/** A patient's place in the line. A colleague may have called them in since: that visit is none to close or to move. */
const standingFor = (viewer: QueueViewer) => (row: QueueRow) => ({
  by: row.doctorId ?? '',
  fault: hindranceIn(row, viewer),
});

export const moveInLine = (row: QueueRow, viewer: QueueViewer): Step => stepOn(row, standingFor(viewer));

export const endInLine = (row: QueueRow, viewer: QueueViewer): Step =>
  stepInList(row, standingFor(viewer), () => fetchQueue(viewer), 'This patient is not in the queue any more.');

function hindranceIn(row: QueueRow, { id }: QueueViewer): string | undefined {
  if (isClosed(row)) return `This visit is “${inWords(row.status)}” by now. Nothing was sent.`;
  return row.doctorId && !isHeldBy(row, id) ? 'A colleague has this patient by now. Nothing was sent.' : undefined;
}
