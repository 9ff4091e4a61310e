import { useState } from 'react';
import { useStore } from 'zustand';

import { soapSections } from '@/components/queue/visit/timeline';
import { doctorApi } from '@/core/api/endpoints/doctors';
import { fieldsOf, isRecord } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { useAction } from '@/ui/sending/useAction';
import { useKept } from '@/ui/sending/useKept';

import { changedUnder, type Draft, withGenerated } from '../workspace/draft';

type NoteKind = 'soap' | 'discharge';

export interface WorkingNote {
  /** None for the chart note: the consultation's own text, which isn't a document of the server's yet. */
  noteId?: string;
  kind: NoteKind;
  content: string;
  finalized: boolean;
}

type Generated = Pick<WorkingNote, 'noteId' | 'kind'>;

export interface NoteSource {
  consultationId: string;
  /** Nothing can be written any more. */
  isCompleted: boolean;
  /** What the consultation holds. */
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
  const chartText = useStore(draft, ({ note }) => (isCompleted ? storedNote : note));
  const news = useStore(draft, (now) => changedUnder(now, 'note'));
  const [isBegun, setBegun] = useState(false);
  // Who comes back from another tab finds the same document: another one would be signed beside it.
  const [generated, setGenerated] = useKept<Generated | undefined>(`generated note ${id}`, undefined);
  const [signed, setSigned] = useKept<WorkingNote | undefined>(`signed note ${id}`, undefined);
  // Made for the clinician's own text: should signing it get no answer, the next press signs the same one.
  const [unsignedId, setUnsignedId] = useKept<string | undefined>(`unsigned note ${id}`, undefined);
  // The tab comes and goes with this, and a look at another one gives no second go.
  const { run, busy } = useAction({ thing: `note ${id}` });

  // A draft that was never signed isn't the record of a consultation that is over.
  const chartNote: WorkingNote = {
    kind: 'soap',
    content: chartText,
    finalized: isCompleted,
    ...(!isCompleted && generated),
  };
  const isWriting = (isBegun || generated) && !isCompleted;
  // What is added after signing belongs to no signed document.
  const isUnsigned = chartText && chartText.trim() !== signed?.content.trim();
  const note = isWriting || isUnsigned || news ? chartNote : undefined;

  function edit(content: string) {
    setBegun(true);
    draft.setState({ note: content });
  }

  /** The AI is slow: by now the clinician has written on, or is looking at another tab. */
  async function generateIntoChart(kind: NoteKind) {
    const { noteId, content } = await generateNote(id, kind);
    draft.setState(withGenerated(kind, content));
    setGenerated({ noteId, kind });
  }

  const generate = (kind: NoteKind) =>
    run(kind, () => generateIntoChart(kind), {
      check: () => isCompleted && 'AI note generation is disabled for completed consultations',
      fail: 'Generation failed',
    });

  async function makeDocument() {
    const documentId = extractNote(await doctorApi.soapNote(id))?.noteId;
    setUnsignedId(documentId);
    return documentId;
  }

  function save({ noteId, kind, content }: WorkingNote, finalized: boolean) {
    const store = async () => {
      if (!noteId) await onPersistDraft(content);
      // Only a document can be signed: one is made, and takes the clinician's text in place of its own.
      const documentId = noteId ?? (finalized ? (unsignedId ?? (await makeDocument())) : undefined);
      if (documentId) await doctorApi.updateClinicalNote(id, documentId, { content, finalized });
      draft.setState(({ stored }) => ({ stored: { ...stored, note: content.trim() } }));
      if (documentId && finalized) {
        setSigned({ noteId: documentId, kind, content, finalized });
        setGenerated(undefined);
        setUnsignedId(undefined);
        setBegun(false);
      }
      return documentId;
    };
    const afterSigning = (documentId?: string) =>
      documentId ? 'Note finalized' : 'Saved to chart — tap ✨ SOAP note to create a signed record';
    return run(finalized ? 'finalize' : 'save', store, {
      check: () =>
        isCompleted
          ? 'Notes are locked for completed consultations. Use Add Addendum instead.'
          : !content.trim() && !!storedNote && "A saved note can't be emptied. Write what is to stand in its place.",
      ok: finalized ? afterSigning : 'Draft saved',
      fail: 'Save failed',
    });
  }

  return { signed, note, news, begin: () => setBegun(true), edit, generate, save, busy };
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
