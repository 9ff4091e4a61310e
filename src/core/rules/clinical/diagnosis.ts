import { firstStr } from '../words';

/** What stands in for a diagnosis where a note is saved without one, since the server asks for it. */
export const STAND_INS = {
  pending: 'Pending clinical assessment',
  documented: 'Clinical assessment documented',
  wrappedUp: 'Clinical Evaluation',
};

const words = Object.values(STAND_INS).map((text) => text.toLowerCase());

/** A stored diagnosis. What only stood in for one is none, and must never become the final one. */
export function diagnosisOf(stored: unknown): string {
  const diagnosis = firstStr(stored) ?? '';
  return words.includes(diagnosis.trim().toLowerCase()) ? '' : diagnosis;
}
