import type { PrescriptionLine } from '@/core/rules/clinical/prescription';

import { useKept } from '@/ui/sending/useKept';

import { type DispenseSelectionLine, selectAll } from './selection';
import { openLinesOf } from './standing';

type Edit = Partial<Pick<DispenseSelectionLine, 'checked' | 'qty' | 'subNote'>>;

/** What the pharmacist has ticked, counted and noted: it stands until somebody changes what there is to dispense. */
export function useSelection(id: string, medications: PrescriptionLine[]) {
  const { edits, edit, isOutdated, startOver } = useLineEdits<Edit>(medications, `selection ${id}`);
  const lines = selectAll(medications).map((line, place) => ({ ...line, ...edits[place] }));
  return { lines, change: edit, isOutdated, startOver };
}

/**
 * Entries for the lines of a prescription, by their place. They don't outlive the quantities that they were made for; with
 * a `subject`, they are there again when the person comes back.
 */
export function useLineEdits<Entry extends object>(medications: PrescriptionLine[], subject?: string) {
  const of = openLinesOf(medications);
  const [held, setHeld] = useKept<{ of: string; edits: Record<number, Entry> }>(subject, { of, edits: {} });
  const isOutdated = held.of !== of && Object.keys(held.edits).length > 0;
  const edits: Record<number, Entry | undefined> = held.of === of ? held.edits : {};
  const edit = (place: number, to: Entry) =>
    setHeld((now) => {
      const kept = now.of === of ? now.edits : {};
      return { of, edits: { ...kept, [place]: { ...kept[place], ...to } } };
    });
  return { of, edits, edit, isOutdated, startOver: () => setHeld({ of, edits: {} }) };
}
