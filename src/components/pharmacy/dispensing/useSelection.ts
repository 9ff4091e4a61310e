import { useState } from 'react';

import type { PrescriptionLine } from '@/core/rules/prescription';

import { type DispenseSelectionLine, selectAll } from './selection';

/** What the pharmacist has ticked and counted since the prescription was last read. */
export function useSelection(medications: PrescriptionLine[], readAt: number | null) {
  const [edited, setEdited] = useState<{ of: PrescriptionLine[]; at: number | null; lines: DispenseSelectionLine[] }>();
  const lines = edited?.of === medications && edited.at === readAt ? edited.lines : selectAll(medications);
  const change = (place: number, to: Partial<DispenseSelectionLine>) =>
    setEdited({
      of: medications,
      at: readAt,
      lines: lines.map((line, index) => (index === place ? { ...line, ...to } : line)),
    });
  return { lines, change };
}
