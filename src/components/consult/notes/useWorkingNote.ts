import { useState } from 'react';
import { useStore } from 'zustand';

import { soapSections } from '@/components/queue/visit/timeline';
import { doctorApi } from '@/core/api/endpoints/doctors';
import { fieldsOf, isRecord } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { useAction } from '@/ui/useAction';

import type { Draft } from '../workspace/draft';

type NoteKind = 'soap' | 'discharge';

export interface WorkingNote {
  /** None for the chart note: the consultation's own text, which isn't a document of the server's yet. */
  noteId?: string;
  kind: NoteKind;
  content: string;
  finalized: boolean;
}

export interface NoteSource {
  consultationId: string;
  /** Nothing can be written any more. */
  isCompleted: boolean;
  /** What the consultation holds. Without it, what is on show when it is locked was only typed. */
  storedNote: string;
  draft: Draft;
  /** Stores the chart note, or fails. */
  onPersistDraft: (content: string) => Promise<void>;
}

/**
 * The note on show. Until it is signed its text is the workspace's, also when it is a generated document: what the
 * brief, a plan or the wrap-up adds to the note is then seen here, and saved with it.
 */
export function useWorkingNote({ consultationId: id, isCompleted, storedNote, draft, onPersistDraft }: NoteSource) {
  const isOnRecord = isCompleted && !!storedNote;
  const chartText = useStore(draft, ({ note }) => (isOnRecord ? storedNote : note));
  const [isBegun, setBegun] = useState(false);
  const [generated, setGenerated] = useState<Pick<WorkingNote, 'noteId' | 'kind'>>();
  const [signed, setSigned] = useState<WorkingNote>();
  const { run, busy } = useAction();

  const chartNote: WorkingNote = { kind: 'soap', content: chartText, finalized: isOnRecord };
  // A draft that was never signed isn't the record of a consultation that is over.
  const document = signed ?? (generated && !isCompleted ? { ...chartNote, ...generated } : undefined);
  const note = document ?? (chartText || (isBegun && !isCompleted) ? chartNote : undefined);

  function edit(content: string) {
    setBegun(true);
    draft.setState({ note: content });
  }

  /** The AI is slow, and a look at another tab takes the panel away: its text then waits in the untouched chart note. */
  async function generateIntoChart(kind: NoteKind) {
    const before = draft.getState().note;
    const made = await generateNote(id, kind);
    if (draft.getState().note === before) draft.setState({ note: made.content });
    return made;
  }

  const generate = (kind: NoteKind) =>
    run(kind, () => generateIntoChart(kind), {
      check: () => isCompleted && 'AI note generation is disabled for completed consultations',
      fail: 'Generation failed',
      then: ({ noteId, content }) => {
        setSigned(undefined);
        setGenerated({ noteId, kind });
        draft.setState({ note: content });
      },
    });

  function save({ noteId, kind, content }: WorkingNote, finalized: boolean) {
    const store = async () => {
      if (!noteId) await onPersistDraft(content);
      // Only a document can be signed: one is made, and takes the clinician's text in place of its own.
      const documentId = noteId ?? (finalized ? extractNote(await doctorApi.soapNote(id))?.noteId : undefined);
      if (documentId) await doctorApi.updateClinicalNote(id, documentId, { content, finalized });
      return documentId;
    };
    const afterSigning = (documentId?: string) =>
      documentId ? 'Note finalized' : 'Saved to chart — tap ✨ SOAP note to create a signed record';
    return run(finalized ? 'finalize' : 'save', store, {
      check: () => isCompleted && 'Notes are locked for completed consultations. Use Add Addendum instead.',
      ok: finalized ? afterSigning : 'Draft saved',
      fail: 'Save failed',
      then: (documentId) => {
        if (documentId && finalized) setSigned({ noteId: documentId, kind, content, finalized });
      },
    });
  }

  return { note, begin: () => setBegun(true), edit, generate, save, busy };
}

async function generateNote(id: string, kind: NoteKind) {
  const note = extractNote(await (kind === 'soap' ? doctorApi.soapNote(id) : doctorApi.dischargeSummary(id)));
  if (!note) throw new Error('The generated note was empty');
  return note;
}

function extractNote(answer: unknown): { noteId: string; content: string } | undefined {
  const fields = fieldsOf(answer);
  const note = isRecord(fields.note) ? fields.note : fields;
  const noteId = firstStr(note.id, note.noteId, note.clinicalNoteId);
  const sections = soapSections(note.structured).map((section) => section.join('\n'));
  return noteId ? { noteId, content: firstStr(note.content, note.text) ?? sections.join('\n\n') } : undefined;
}
