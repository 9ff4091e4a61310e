import { fieldsOf, isRecord, listOf, present, type Loose } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';
import { toDate } from '@/core/rules/time';
import { firstStr, titleCase, toDisplayText } from '@/core/rules/words';

/** A consultation's notes are never edited afterwards; what is learnt later is added as one of these. */
export interface ConsultAddendum {
  addendumId: string;
  authorId: string;
  authorName: string;
  authorRole?: string;
  timestamp: unknown;
  content: string;
}

export interface ConsultTimelineEntry {
  id: string;
  kind: 'addendum' | 'note';
  noteTypeLabel: string;
  authorName: string;
  authorRole?: string;
  timestamp?: unknown;
  content: string;
  /** 0 without a time, which puts the entry first. */
  timestampMs: number;
}

/** A consultation's addenda and both its lists of notes, each entry once, the oldest first. */
export function buildChronologicalTimelineEntries(consult: unknown): ConsultTimelineEntry[] {
  const { addendums, consultationNotes, clinicalNotes } = fieldsOf(consult);
  const entries = [
    ...listOf(addendums).map((entry, place) => readAddendum(fieldsOf(entry), `addendum-${place}`)),
    ...listOf(consultationNotes).map((entry, place) => readNote(entry, `cnote-${place}`, 'Consult Note')),
    ...listOf(clinicalNotes).map((entry, place) => readNote(entry, `clinote-${place}`, 'Clinical Note')),
  ];
  const admitted = new Map<string, ConsultTimelineEntry>();
  for (const entry of entries) {
    const key = [entry.kind, entry.id, entry.timestampMs, entry.content].join(':');
    if (entry.content && !admitted.has(key)) admitted.set(key, entry);
  }
  return [...admitted.values()].sort((one, other) => one.timestampMs - other.timestampMs);
}

const readAddendum = (entry: Loose, placeId: string): ConsultTimelineEntry => ({
  id: firstStr(entry.addendumId, entry.id) ?? placeId,
  kind: 'addendum',
  noteTypeLabel: titleCase(firstStr(entry.noteType, entry.type)) || 'Addendum',
  authorName: firstStr(entry.authorName, entry.createdByName) ?? 'Clinician',
  authorRole: firstStr(entry.authorRole),
  content: toDisplayText(present(entry.content, entry.text)).trim(),
  ...stampOf(entry.timestamp, entry.createdAt),
});

/** What a person has added to a consultation, by which a lost answer is known to have arrived. */
export const addendaBy = (authorId: string | undefined, consult: unknown): string[] =>
  recordsOf(fieldsOf(consult).addendums)
    .filter((entry) => authorId && firstStr(entry.authorId) === authorId)
    .map((entry) => readAddendum(entry, '').content);

function readNote(entry: unknown, placeId: string, label: string): ConsultTimelineEntry {
  const note = typeof entry === 'string' ? { content: entry } : fieldsOf(entry);
  const sections = soapSections(note.structured).map((section) => section.join(': '));
  return {
    id: firstStr(note.noteId, note.id, note.clinicalNoteId) ?? placeId,
    kind: 'note',
    noteTypeLabel: titleCase(firstStr(note.type, note.noteType)) || label,
    authorName: firstStr(note.authorName, note.createdByName, note.clinicianName) ?? 'Clinician',
    authorRole: firstStr(note.authorRole, note.role),
    content: (toDisplayText(present(note.content, note.text, note.note)) || sections.join('\n')).trim(),
    ...stampOf(note.createdAt, note.timestamp, note.generatedAt, note.updatedAt),
  };
}

function stampOf(...candidates: unknown[]) {
  const timestamp = candidates.find(toDate);
  return { timestamp, timestampMs: toDate(timestamp)?.getTime() ?? 0 };
}

/** The sections of a SOAP note that hold something, in their order: ["PLAN", "Review in a month."]. */
export const soapSections = (note: unknown): [name: string, text: string][] =>
  ['subjective', 'objective', 'assessment', 'plan']
    .map((name): [string, string] => [name.toUpperCase(), toDisplayText(fieldsOf(note)[name])])
    .filter(([, text]) => text);

/**
 * The addenda after one was saved. The server answers with all of them, with the new one, or with some of its fields;
 * `sent` supplies the others. Without `sent`, an answer of the last kind changes nothing.
 */
export function mergeAddendum(
  addendums: readonly unknown[],
  answer: unknown,
  sent?: Pick<ConsultAddendum, 'authorId' | 'authorName' | 'authorRole' | 'content'>,
): unknown[] {
  const saved = fieldsOf(answer);
  if (listOf(saved.addendums).length) return listOf(saved.addendums);
  if (isRecord(saved.addendum)) return [...addendums, saved.addendum];
  if (!sent) return [...addendums];
  const addendum: ConsultAddendum = {
    addendumId: firstStr(saved.addendumId) ?? `add_${Date.now()}`,
    authorId: firstStr(saved.authorId) ?? sent.authorId,
    authorName: firstStr(saved.authorName) ?? sent.authorName,
    authorRole: firstStr(saved.authorRole) ?? sent.authorRole,
    timestamp: saved.timestamp ?? new Date().toISOString(),
    content: firstStr(saved.content) ?? sent.content,
  };
  return [...addendums, addendum];
}
