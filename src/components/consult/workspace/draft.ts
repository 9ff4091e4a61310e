import { createStore, type StoreApi } from 'zustand';

import { withoutSent } from '@/ui/sending/useDraft';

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
  /** What last went out as the record's own: found there after a lost answer, it is no colleague's. */
  sent: Written;
  /** What the diagnosis rested on when it was last saved: the record gives none of that back. */
  storedBasis: string;
  /** What a colleague has recorded under what is being typed. */
  news: Written;
  /** What the AI has last written into the note, by the kind of document. */
  generated: Record<string, string>;
}

/**
 * What the clinician has written so far. A store, so that typing draws its own field and no more, and so that an answer
 * that comes late sees what has been typed since.
 */
export type Draft = StoreApi<DraftTexts>;

const BLANK: Written = { diagnosis: '', note: '' };

type Basis = Pick<DraftTexts, 'inference' | 'linkedResultIds'>;

const NO_BASIS: Basis = { inference: '', linkedResultIds: [] };

export const basisOf = ({ inference, linkedResultIds }: Basis): string =>
  JSON.stringify([inference.trim(), linkedResultIds]);

export const createDraft = (): Draft =>
  createStore<DraftTexts>(() => ({
    ...BLANK,
    ...NO_BASIS,
    isTranscribing: false,
    transcript: '',
    addendum: '',
    seen: BLANK,
    stored: BLANK,
    sent: BLANK,
    storedBasis: basisOf(NO_BASIS),
    news: BLANK,
    generated: {},
  }));

/** What was typed stays, also when a colleague closes the visit; a field that was left alone follows the record. */
export function withRecord(typed: DraftTexts, { diagnosis, note, isLocked }: ConsultationRecord): Partial<DraftTexts> {
  const record = { diagnosis, note };
  const isAlone = (field: keyof Written) =>
    !isOwn(typed, field) ||
    // What was emptied are the former words, not a colleague's new ones.
    (!typed[field].trim() && record[field] !== typed.seen[field]) ||
    (isLocked && typed[field].trim() === typed.stored[field]);
  // A blank or a new line at its end begins what is typed next.
  const isSame = (field: keyof Written) => typed[field].trim() === record[field].trim();
  const follow = (field: keyof Written) => (isAlone(field) && !isSame(field) ? record[field] : typed[field]);
  const newsOf = (field: keyof Written) => {
    if (isAlone(field) || record[field] === typed.sent[field]) return '';
    return record[field] === typed.seen[field] ? typed.news[field] : record[field];
  };
  return {
    diagnosis: follow('diagnosis'),
    note: follow('note'),
    seen: record,
    news: { diagnosis: newsOf('diagnosis'), note: newsOf('note') },
  };
}

/** Somebody has typed it here, or emptied it, and the record says something else. */
const isOwn = (typed: DraftTexts, field: keyof Written, text = typed[field]) =>
  text.trim() !== typed.seen[field].trim();

/** A field that was emptied is blank only while somebody is at it: who comes back finds there what is recorded. */
export const reopened = ({ diagnosis, note, seen }: DraftTexts): Partial<DraftTexts> => ({
  seen: { diagnosis: diagnosis.trim() && seen.diagnosis, note: note.trim() && seen.note },
});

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
    // A diagnosis can be taken back, for the server has a word for none. A note can't.
    if (!isOwn(before, field, text) || (field === 'note' && !text)) return record[field];
    const latest = record[field].trim();
    const isReplaced = !!latest && !text.includes(latest);
    // A document of its own has it already.
    if (text && isReplaced && text === before.stored[field]) return record[field];
    const isKnown = [before.seen, before.sent].some((known) => known[field].trim() === latest);
    if (isReplaced && !isKnown) {
      const name = field === 'note' ? 'clinical note' : 'diagnosis';
      throw new Error(`The ${name} is “${latest}” by now. Nothing was sent: look at it, then press again.`);
    }
    return text;
  };
  return { diagnosis: settle('diagnosis'), note: settle('note') };
}

/** What a locked record lacks of a text that was typed. */
export const unsaved = (typed: string, record: string): string => (typed.trim() === record.trim() ? '' : typed.trim());

export const unsavedIn = (draft: DraftTexts, field: keyof Written | 'inference'): string => {
  if (field !== 'inference') return unsaved(draft[field], draft.seen[field]);
  return basisOf(draft) === draft.storedBasis ? '' : draft.inference.trim();
};

export const hasUnsaved = (draft: DraftTexts): boolean =>
  isTakenBack(draft) || (['diagnosis', 'inference', 'note'] as const).some((field) => unsavedIn(draft, field));

/** A recorded diagnosis was emptied. The visit's end carries no blank, and would leave it as the final one. */
export const isTakenBack = ({ diagnosis, seen }: DraftTexts): boolean => !diagnosis.trim() && !!seen.diagnosis;

/** Once an addendum has reached the record, what it says isn't unsaved any more. */
export const withAddendum =
  (sent: string) =>
  (draft: DraftTexts): Partial<DraftTexts> => ({
    // What has been typed since stays.
    addendum: withoutSent(draft.addendum.trimStart(), sent, ''),
    diagnosis: sent.includes(draft.diagnosis.trim()) ? draft.seen.diagnosis : draft.diagnosis,
    note: sent.includes(draft.note.trim()) ? draft.seen.note : draft.note,
    storedBasis: sent.includes(draft.inference.trim()) ? basisOf(draft) : draft.storedBasis,
  });

/** A newly generated text takes the place of the former one, if nobody has changed that; what was typed stays beside it. */
export const withGenerated =
  (kind: string, content: string) =>
  ({ note, generated }: DraftTexts): Partial<DraftTexts> => {
    const former = generated[kind];
    return {
      note: former && note.includes(former) ? note.replace(former, () => content) : below(note, content),
      generated: { ...generated, [kind]: content.trim() },
    };
  };

/** The addition below what the note already says, once. */
export const below = (note: string, addition: string): string => {
  if (note.includes(addition.trim())) return note;
  return note.trim() ? `${note.trim()}\n\n${addition}` : addition;
};
