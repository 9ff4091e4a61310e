import { createStore, type StoreApi } from 'zustand';

import type { ConsultationRecord } from './consultation';

export interface DraftTexts {
  diagnosis: string;
  note: string;
  inference: string;
  /** Radiology reports that the diagnosis rests on. */
  linkedResultIds: string[];
  isTranscribing: boolean;
  transcript: string;
}

/**
 * What the clinician has written so far. A store, so that typing draws its own field and no more, and so that an answer
 * that comes late sees what has been typed since.
 */
export type Draft = StoreApi<DraftTexts>;

export const createDraft = (): Draft =>
  createStore<DraftTexts>(() => ({
    diagnosis: '',
    note: '',
    inference: '',
    linkedResultIds: [],
    isTranscribing: false,
    transcript: '',
  }));

/** What is typed wins, until the record is locked: then the fields show what it holds, as the handoff left it. */
export function withStored(typed: DraftTexts, stored: ConsultationRecord): Partial<DraftTexts> {
  const [first, second] = stored.isLocked ? [stored, typed] : [typed, stored];
  return { diagnosis: first.diagnosis || second.diagnosis, note: first.note || second.note };
}

/** The addition below what the note already says. */
export const below = (note: string, addition: string): string =>
  note.trim() ? `${note.trim()}\n\n${addition}` : addition;
