import { consultationsApi } from '@/core/api/endpoints/consultations';
import { STAND_INS } from '@/core/rules/clinical/diagnosis';
import { useAction } from '@/ui/sending/useAction';
import { toast } from '@/ui/toast';

import type { Notes } from '../notes/useNotes';
import { type MedicationDraft, parseInterventionToMedication } from '../prescribing/medicationDraft';
import { below, type Draft } from '../workspace/draft';
import type { Sheets } from '../workspace/useSheets';
import type { ManagementPlan } from './ddx';
import { buildAcceptDraftPayload, buildManagementPlanDraft } from './managementPlan';

/** Takes over what the brief and the co-pilot propose: into the note, the diagnosis and the next prescription. */
export function useProposals(id: string, draft: Draft, { overLatest, saveDiagnosis }: Notes, sheets: Sheets) {
  const { run } = useAction();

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
      then: () => meds.length > 0 && sheets.open('prescribe'),
    });
  }

  /** A visit takes one prescription: what was proposed before is part of it. */
  const propose = (added: MedicationDraft[]) =>
    draft.setState(({ medications = [] }) => ({
      medications: [...medications, ...added.filter(({ line }) => !medications.some((one) => one.line === line))],
    }));

  /** Asked for by itself, a drug comes back that the doctor had removed from the prescription. */
  const ask = (line: string) =>
    draft.setState(({ medications = [] }) => {
      const known = medications.find((one) => one.line === line);
      const asked = { ...(known ?? parseInterventionToMedication(line)), askedAt: Date.now() };
      return { medications: [...medications.filter((one) => one !== known), asked] };
    });

  function openPrescribeWithIntervention(line = ''): void {
    if (line.trim()) ask(line.trim());
    sheets.open('prescribe');
  }

  return { handleAppendToNote, handleAdoptAllBrief, acceptManagementPlan, openPrescribeWithIntervention };
}
