import type { AcceptDraftRequest } from '@/core/api/endpoints/consultations';

import { type MedicationDraft, parseInterventionToMedication } from '../prescribing/medicationDraft';
import type { ManagementPlan } from './ddx';

export interface ManagementPlanDraft {
  planText: string;
  meds: MedicationDraft[];
}

/** An accepted AI plan as text for the note, and as drafts for the prescription. */
export function buildManagementPlanDraft(plan: ManagementPlan): ManagementPlanDraft {
  const sections: [head: string, lines: string[]][] = [
    ['Investigations:', plan.investigations.map(({ name, reason }) => bullet(name, reason))],
    ['Treatment / Pharmacotherapy:', plan.treatment.map(({ intervention, details }) => bullet(intervention, details))],
    ['Follow-up:', plan.followUp ? [plan.followUp] : []],
    ['Patient Education:', plan.patientEducation.map((item) => bullet(item))],
  ];
  return {
    planText: sections
      .filter(([, lines]) => lines.length)
      .map(([head, lines]) => [head, ...lines].join('\n'))
      .join('\n\n'),
    meds: plan.treatment.map(({ intervention, details }) => parseInterventionToMedication(intervention, details)),
  };
}

const bullet = (item: string, aside = '') => (aside ? `• ${item} (${aside})` : `• ${item}`);

export function buildAcceptDraftPayload(
  plan: ManagementPlan,
  meds: MedicationDraft[],
  planText: string,
  notes: string,
): AcceptDraftRequest {
  return {
    acceptedManagementPlan: {
      investigations: ifAny(plan.investigations.map(({ name }) => name)),
      treatment: ifAny(plan.treatment.map(({ intervention }) => intervention)),
      followUp: plan.followUp || undefined,
      patientEducation: ifAny(plan.patientEducation),
      rawPlan: planText,
    },
    selectedMedications: meds.map((draft) => ({
      name: draft.name,
      dosage: draft.dosage,
      frequency: draft.frequency,
      duration: draft.duration,
      instructions: draft.notes,
      isOtc: draft.isOtc,
      refillType: draft.refillType ?? 'one_time',
      allowedRefills: Number(draft.refillsAllowed) || 0,
    })),
    notes,
  };
}

const ifAny = (items: string[]) => (items.length ? items : undefined);
