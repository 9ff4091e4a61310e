import { useState } from 'react';

import { changedAt } from '@/core/rules/lists';
import type { PrescriptionLine } from '@/core/rules/clinical/prescription';

import { type DispenseSelectionLine, selectAll } from './selection';

/** What the pharmacist has ticked and counted since the prescription was last read. */
export function useSelection(medications: PrescriptionLine[], readAt: number | null) {
  const [edited, setEdited] = useState<{ of: PrescriptionLine[]; at: number | null; lines: DispenseSelectionLine[] }>();
  const lines = edited?.of === medications && edited.at === readAt ? edited.lines : selectAll(medications);
  const change = (place: number, to: Partial<DispenseSelectionLine>) =>
    setEdited({ of: medications, at: readAt, lines: changedAt(lines, place, to) });
  return { lines, change };
}
