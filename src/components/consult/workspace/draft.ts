import { createStore, type StoreApi } from 'zustand';

import type { StagedRadiologyReferral } from '../imaging/radiologyOrder';
import type { MedicationDraft } from '../prescribing/medicationDraft';
import type { ConsultationRecord } from './consultation';

/** The two texts that the record holds too. */
export type Written = Pick<ConsultationRecord, 'diagnosis' | 'note'>;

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
  /** What the record said when it was last read, and what was last stored from here as a document or with the visit's end. */
  seen: Written;
  stored: Written;
  /** What a colleague has recorded under what is being typed. */
  news: Written;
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
    news: BLANK,
  }));

/** What was typed stays, also when a colleague closes the visit; a field that was left alone follows the record. */
export function withRecord(typed: DraftTexts, { diagnosis, note, isLocked }: ConsultationRecord): Partial<DraftTexts> {
  const record = { diagnosis, note };
  const isAlone = (field: keyof Written) =>
    !isOwn(typed, field) || (isLocked && typed[field].trim() === typed.stored[field]);
  const follow = (field: keyof Written) => (isAlone(field) ? record[field] : typed[field]);
  const newsOf = (field: keyof Written) => {
    if (isAlone(field)) return '';
    return record[field] === typed.seen[field] ? typed.news[field] : record[field];
  };
  return {
    diagnosis: follow('diagnosis'),
    note: follow('note'),
    seen: record,
    news: { diagnosis: newsOf('diagnosis'), note: newsOf('note') },
  };
}

/** Somebody has typed it here, and it isn't on the record. */
const isOwn = (typed: DraftTexts, field: keyof Written, text = typed[field]) =>
  !!text.trim() && text.trim() !== typed.seen[field].trim();

/** What is said beside a field once the record has changed under what is typed there. */
export function changedUnder({ news, ...typed }: DraftTexts, field: keyof Written): string | undefined {
  const text = news[field].trim();
  return text && !typed[field].includes(text) ? `Changed meanwhile: ${text}` : undefined;
}

/**
 * The two texts as they may be written over a record that was read just before: what was left alone goes out as that has
 * it. Fails where a colleague has written what this person hasn't seen and would replace.
 */
export function overRecord(before: DraftTexts, words: Written, record: Written): Written {
  const settle = (field: keyof Written) => {
    const text = words[field].trim();
    if (!isOwn(before, field, text)) return record[field];
    const latest = record[field].trim();
    if (latest && latest !== before.seen[field].trim() && !text.includes(latest)) {
      const name = field === 'note' ? 'clinical note' : 'diagnosis';
      throw new Error(`The ${name} is “${latest}” by now. Nothing was sent: look at it, then press again.`);
    }
    return text;
  };
  return { diagnosis: settle('diagnosis'), note: settle('note') };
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
