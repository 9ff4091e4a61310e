import { createStore, type StoreApi } from 'zustand';

import type { StagedRadiologyReferral } from '../imaging/radiologyOrder';
import type { MedicationDraft } from '../prescribing/medicationDraft';
import type { ConsultationRecord } from './consultation';

/** The two texts that the record holds too. */
type Written = Pick<ConsultationRecord, 'diagnosis' | 'note'>;

export interface DraftTexts extends Written {
  inference: string;
  /** Radiology reports that the diagnosis rests on. */
  linkedResultIds: string[];
  isTranscribing: boolean;
  transcript: string;
  addendum: string;
  /** Proposed for the next prescription. */
  medications?: MedicationDraft[];
  /** An order for another centre, which goes out with the handoff. */
  imaging?: StagedRadiologyReferral;
  /** What the record said when it was last read, and what was last stored from here, in it or as a document. */
  seen: Written;
  stored: Written;
}

/**
 * What the clinician has written so far. A store, so that typing draws its own field and no more, and so that an answer
 * that comes late sees what has been typed since.
 */
export type Draft = StoreApi<DraftTexts>;

const BLANK: Written = { diagnosis: '', note: '' };

export const createDraft = (): Draft =>
  createStore<DraftTexts>(() => ({
    ...BLANK,
    inference: '',
    linkedResultIds: [],
    isTranscribing: false,
    transcript: '',
    addendum: '',
    seen: BLANK,
    stored: BLANK,
  }));

/** What was typed stays, also when a colleague closes the visit; a field that was left alone follows the record. */
export function withRecord(typed: DraftTexts, { diagnosis, note, isLocked }: ConsultationRecord): Partial<DraftTexts> {
  const record = { diagnosis, note };
  const follow = (field: keyof Written) => {
    const isKnown = typed[field] === typed.seen[field] || (isLocked && typed[field].trim() === typed.stored[field]);
    return isKnown || !typed[field].trim() ? record[field] : typed[field];
  };
  return { diagnosis: follow('diagnosis'), note: follow('note'), seen: record };
}

/** What a locked record lacks of a text that was typed. */
export const unsaved = (typed: string, record: string): string => (typed.trim() === record.trim() ? '' : typed.trim());

/** Once an addendum has reached the record, what it says isn't unsaved any more. */
export const withAddendum =
  (sent: string) =>
  ({ diagnosis, note, seen }: DraftTexts): Partial<DraftTexts> => ({
    addendum: '',
    diagnosis: sent.includes(diagnosis.trim()) ? seen.diagnosis : diagnosis,
    note: sent.includes(note.trim()) ? seen.note : note,
  });

/** The addition below what the note already says, once. */
export const below = (note: string, addition: string): string => {
  if (note.includes(addition.trim())) return note;
  return note.trim() ? `${note.trim()}\n\n${addition}` : addition;
};
