import { consultationsApi } from '@/core/api/endpoints/consultations';
import { hasStatus } from '@/core/api/errors';
import { diagnosisOf, STAND_INS } from '@/core/rules/clinical/diagnosis';
import { inWords } from '@/core/rules/words';
import { useAction } from '@/ui/sending/useAction';
import { toast } from '@/ui/toast';

import { latestOf } from '../latestOf';
import { type ConsultationRecord, readConsultation } from '../workspace/consultation';
import {
  basisOf,
  type DraftTexts,
  hasUnsaved,
  isTakenBack,
  overRecord,
  withRecord,
  type Written,
} from '../workspace/draft';
import type { ConsultRecords } from '../workspace/useConsultRecords';

export type Notes = ReturnType<typeof useNotes>;

interface Latest extends Written {
  record: ConsultationRecord;
}

/** Saves diagnosis and note, over what colleagues have written there. `successorOf` names who has the patient by now. */
export function useNotes(
  id: string,
  consult: ConsultationRecord,
  { draft, differential, change, loadConsult }: ConsultRecords,
  successorOf: (record: ConsultationRecord) => string | undefined,
) {
  const { run, busy } = useAction();

  /** These words, over the record as it is now. Fails once the visit is over. */
  async function overLatest(words: Written): Promise<Latest> {
    const before = draft.getState();
    const read = async () => readConsultation(await consultationsApi.get(id));
    const record = await latestOf(`consultation ${id}`, read, consult);
    draft.setState((typed) => withRecord(typed, record));
    change(() => record);
    if (record.isDone) throw new Error(`This visit is ${inWords(record.status)} by now. Nothing was sent.`);
    return { ...overRecord(before, words, record), record };
  }

  /** With what the diagnosis rests on. Without a diagnosis `given` stands in. */
  async function save(before: DraftTexts, { record, ...latest }: Latest, given = ''): Promise<void> {
    draft.setState({ sent: latest });
    await consultationsApi.setDiagnosis(id, {
      diagnosis: latest.diagnosis || given || STAND_INS.pending,
      notes: latest.note === record.note ? undefined : latest.note,
      clinicalInference: before.inference.trim() || undefined,
      radiologyResultIds: before.linkedResultIds.length ? before.linkedResultIds : undefined,
    });
    change(({ raw }) => readConsultation({ ...raw, ...latest, notes: latest.note }));
    draft.setState((now) => ({
      // A field that was typed in meanwhile keeps what was typed, and a note that was emptied waits for its new words.
      diagnosis: now.diagnosis === before.diagnosis ? latest.diagnosis : now.diagnosis,
      note: now.note && now.note === before.note ? latest.note : now.note,
      seen: latest,
      storedBasis: basisOf(before),
      news: { diagnosis: '', note: '' },
    }));
  }

  /** Just before the visit ends: the two texts as they are by then. Saves what would be lost with its end. */
  async function lastWords(wouldBeLost: (typed: DraftTexts) => boolean, isDiagnosisSaved = false): Promise<Latest> {
    const typed = draft.getState();
    const latest = await overLatest(typed);
    const successor = successorOf(latest.record);
    if (successor) throw new Error(`${successor} has this patient by now. The visit was not ended.`);
    const { isLocked } = latest.record;
    if (!isLocked && wouldBeLost(typed)) await save(typed, latest);
    // The end carries it, too: should this fail, nothing is lost.
    else if (!isLocked && isDiagnosisSaved && latest.diagnosis) await save(typed, latest).catch(() => {});
    return latest;
  }

  /** For an end that carries both texts. */
  async function finalWords(isDiagnosisSaved?: boolean): Promise<Written> {
    const wouldBeLost = (typed: DraftTexts) => basisOf(typed) !== typed.storedBasis || isTakenBack(typed);
    const { diagnosis, note } = await lastWords(wouldBeLost, isDiagnosisSaved);
    return { diagnosis, note };
  }

  /** For one that carries neither. Gives the visit as it is by then. */
  const saveTyped = async () => (await lastWords(hasUnsaved)).record.raw;

  /** Without arguments it saves the two fields. Gives whether the server has stored it, and never throws. */
  async function saveDiagnosis(diagnosisGiven?: string, noteGiven?: string, say = toast.error): Promise<boolean> {
    if (busy('diagnosis')) {
      say('Another save is still under way. Nothing was saved now: try again once it has ended.');
      return false;
    }
    const typed = draft.getState();
    const diagnosis = (diagnosisGiven ?? typed.diagnosis).trim();
    const note = (noteGiven ?? typed.note).trim();
    const check = () => {
      if (consult.isLocked) return 'Consultation is locked. Use Add Addendum instead.';
      return !diagnosis && !note && 'Enter a diagnosis or clinical note';
    };
    let isStored = false;
    const send = async () => {
      const before = draft.getState();
      await save(before, await overLatest({ diagnosis: diagnosisOf(diagnosis), note }), diagnosis);
      isStored = true;
    };
    await run('diagnosis', send, {
      check,
      ok: noteGiven === undefined ? 'Diagnosis saved' : 'Clinical note & diagnosis saved',
      fail: 'Save failed',
      say,
      then: () => differential.afterDiagnosis(),
      // A colleague has closed it meanwhile: what was typed then waits for an addendum.
      otherwise: (failure) => hasStatus(failure, 409) && void loadConsult(),
    });
    return isStored;
  }

  /** For the notes panel, which tells a failure itself. */
  async function persistNote(note: string): Promise<void> {
    let reason = 'Save failed';
    const isStored = await saveDiagnosis(
      draft.getState().diagnosis.trim() || STAND_INS.documented,
      note,
      (text) => (reason = text),
    );
    if (!isStored) throw new Error(reason);
  }

  return { overLatest, finalWords, saveTyped, saveDiagnosis, isSaving: busy('diagnosis'), persistNote };
}
