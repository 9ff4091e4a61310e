import { consultationsApi } from '@/core/api/endpoints/consultations';
import { getErrorMessage, hasStatus, isAmbiguousApiFailure } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { diagnosisOf, STAND_INS } from '@/core/rules/clinical/diagnosis';
import { inWords } from '@/core/rules/words';
import { callForHelp } from '@/ui/sending/callForHelp';
import type { useAction } from '@/ui/sending/useAction';
import { toast } from '@/ui/toast';

import type { ManagementPlan } from '../copilot/ddx';
import { buildAcceptDraftPayload, buildManagementPlanDraft } from '../copilot/managementPlan';
import { asRead } from '../imaging/asRead';
import { type RadiologyResult, withAcknowledged } from '../imaging/radiologyResult';
import { latestOf } from '../latestOf';
import { type MedicationDraft, parseInterventionToMedication } from '../prescribing/medicationDraft';
import { type ConsultationRecord, readConsultation } from './consultation';
import {
  basisOf,
  below,
  type DraftTexts,
  hasUnsaved,
  isTakenBack,
  overRecord,
  withRecord,
  type Written,
} from './draft';
import type { ConsultRecords } from './useConsultRecords';
import type { Sheets } from './useSheets';

interface WriteContext extends Pick<
  ConsultRecords,
  'draft' | 'differential' | 'change' | 'changeSummary' | 'loadConsult' | 'reloadConsultOrders'
> {
  id: string;
  consult: ConsultationRecord;
  clinicianId: string;
  canOrder: boolean;
  successorOf: (record: ConsultationRecord) => string | undefined;
  sheets: Sheets;
  run: ReturnType<typeof useAction>['run'];
  busy: ReturnType<typeof useAction>['busy'];
}

interface Latest extends Written {
  record: ConsultationRecord;
}

/** What the clinician sends from the workspace itself. None of them throws but `persistNote`. */
export function consultWrites(context: WriteContext) {
  const { id, consult, clinicianId, canOrder, successorOf, draft, differential, sheets, run, busy } = context;
  const { change, changeSummary, loadConsult, reloadConsultOrders } = context;

  /** These words, over the record as it is now: a colleague may have written there. */
  async function overLatest(words: Written): Promise<Latest> {
    const before = draft.getState();
    const read = async () => readConsultation(await consultationsApi.get(id));
    const record = await latestOf(`consultation ${id}`, read, consult);
    draft.setState((typed) => withRecord(typed, record));
    change(() => record);
    if (record.isDone) throw new Error(`This visit is ${inWords(record.status)} by now. Nothing was sent.`);
    return { ...overRecord(before, words, record), record };
  }

  /** Saves them, with what the diagnosis rests on. Without a diagnosis `given` stands in. */
  async function store(words: Written, given = words.diagnosis): Promise<void> {
    const before = draft.getState();
    await save(before, await overLatest(words), given);
  }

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
  async function lastWords(wouldBeLost: (typed: DraftTexts) => boolean): Promise<Written> {
    const typed = draft.getState();
    const latest = await overLatest(typed);
    const successor = successorOf(latest.record);
    if (successor) throw new Error(`${successor} has this patient by now. The visit was not ended.`);
    if (!latest.record.isLocked && wouldBeLost(typed)) await save(typed, latest);
    return { diagnosis: latest.diagnosis, note: latest.note };
  }

  /** For an end that carries both texts. */
  const finalWords = () => lastWords((typed) => basisOf(typed) !== typed.storedBasis || isTakenBack(typed));

  /** For one that carries neither. */
  const saveTyped = () => lastWords(hasUnsaved);

  /** Without arguments it saves the two fields. Gives whether the server has stored it. */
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
      await store({ diagnosis: diagnosisOf(diagnosis), note }, diagnosis);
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

  /** A diagnosis that was already typed stays. Gives the one to save. */
  function compose(note: string, proposed = ''): string {
    const typed = draft.getState().diagnosis;
    const diagnosis = typed.trim() ? typed : proposed;
    draft.setState({ note, diagnosis });
    return diagnosis.trim() || STAND_INS.documented;
  }

  function handleAppendToNote(label: string, value: string): void {
    draft.setState(({ note }) => ({ note: below(note, `${label}: ${value}`) }));
    toast.success(`Added "${label}" to clinical note`);
  }

  function handleAdoptAllBrief(adopted: string, proposed?: string): void {
    const typed = draft.getState().note;
    // A second tap, after a save that failed, saves again without adding it twice.
    const note = below(typed, adopted);
    void saveDiagnosis(compose(note, proposed), note);
  }

  function acceptManagementPlan(plan: ManagementPlan): void {
    const { planText, meds } = buildManagementPlanDraft(plan);
    const accept = async () => {
      await overLatest(draft.getState());
      const typed = draft.getState().note;
      const head = typed.trim() ? '--- AI MANAGEMENT PLAN ---' : 'PLAN';
      const note = typed.includes(planText) ? typed : below(typed, `${head}\n${planText}`);
      compose(note, plan.forDiagnosis);
      propose(meds);
      try {
        await consultationsApi.acceptDraft(id, buildAcceptDraftPayload(plan, meds, planText, note));
        draft.setState(({ stored }) => ({ stored: { ...stored, note: note.trim() } }));
        return 'Management plan accepted & Rx staged';
      } catch {
        // The fields as they stand now: a failure can be long in coming, and the doctor has typed on.
        const now = draft.getState();
        const isStored = await saveDiagnosis(now.diagnosis.trim() || STAND_INS.documented, now.note);
        return isStored ? 'Plan added to note & Rx staged' : undefined;
      }
    };
    void run('plan', accept, {
      ok: (words) => words,
      then: () => meds.length > 0 && canOrder && sheets.open('prescribe'),
    });
  }

  /** A visit takes one prescription: what was proposed before is part of it. */
  const propose = (added: MedicationDraft[]) =>
    draft.setState(({ medications = [] }) => ({
      medications: [...medications, ...added.filter(({ line }) => !medications.some((one) => one.line === line))],
    }));

  function openPrescribeWithIntervention(line = ''): void {
    if (line.trim()) propose([parseInterventionToMedication(line.trim())]);
    sheets.open('prescribe');
  }

  function claimInConsult(): void {
    const claim = async () => {
      await consultationsApi.claim(id);
      // On a weak line it may take long until the record says so, and only whose patient it is may call them.
      change(({ raw }) => readConsultation({ ...raw, doctorId: clinicianId }));
      // The patient is the doctor's either way, and the next load starts what isn't started.
      await consultationsApi.setStatus(id, 'in_progress').catch(() => {});
    };
    void run('claim', claim, {
      ok: 'Patient claimed — consultation started',
      fail: 'Could not claim patient',
      refresh: loadConsult,
    });
  }

  function onQuickAcknowledgeRad(report: RadiologyResult): void {
    const resultId = report.id;
    // Without a note: one that nobody wrote for this report would replace a colleague's interpretation.
    const acknowledge = async () => {
      await consultationsApi.acknowledgeResult(id, { resultId, resultType: 'radiology' });
      changeSummary((summary) => withAcknowledged(summary, resultId));
    };
    void run(`report ${resultId}`, acknowledge, {
      step: asRead(id, report),
      ok: 'Radiology report acknowledged',
      fail: 'Could not acknowledge report',
      refresh: reloadConsultOrders,
    });
  }

  function onEscalate(reason: string): void {
    // One that hangs in a dead spot must not hold back the next.
    void run(`escalate ${Date.now()}`, () => consultationsApi.escalate(id, reason), {
      // The chip says "requested" either way, so a failure in other words would be easy to overlook.
      word: (failure) =>
        isAmbiguousApiFailure(failure)
          ? callForHelp('Call the doctor directly.').word(failure)
          : `Escalation was NOT sent. Call the doctor directly. (${getErrorMessage(failure)})`,
      ok: (answer) =>
        fieldsOf(answer).notifiedAssignedDoctor === true
          ? 'Escalation sent — the doctor has been alerted'
          : 'Escalation recorded — facility doctors have been alerted',
      refresh: loadConsult,
    });
  }

  function toggleTranscription(): void {
    const { isTranscribing, transcript } = draft.getState();
    draft.setState({ isTranscribing: !isTranscribing });
    if (!isTranscribing) return toast.info('Recording started. Speak naturally.');
    if (!transcript.trim()) return;
    void run('transcript', () => consultationsApi.addNote(id, { content: transcript, type: 'transcription' }), {
      ok: 'Transcription captured & AI Co-Pilot updated',
      fail: 'Could not save transcription',
      then: () => {
        draft.setState({ transcript: '' });
        differential.afterTranscript();
      },
    });
  }

  return {
    finalWords,
    saveTyped,
    saveDiagnosis,
    persistNote,
    handleAppendToNote,
    handleAdoptAllBrief,
    acceptManagementPlan,
    openPrescribeWithIntervention,
    claimInConsult,
    onQuickAcknowledgeRad,
    onEscalate,
    toggleTranscription,
  };
}
