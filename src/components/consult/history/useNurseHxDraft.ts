import { useState } from 'react';

import { knownOf } from '@/components/queue/brief/clinicalText';

import { EMPTY_HX, type NurseHxValues } from './nurseHx';

/** What is known of the patient before the nurse asks. */
interface HxPrefill {
  consult: { complaint?: string };
  ehrAllergies: string[];
  ehrMedications: string[];
  ehrConditions: string[];
  brief: { allergies: string[]; medications: string[] };
}

export type NurseHxDraft = ReturnType<typeof useNurseHxDraft>;

/** A history while it is taken. It belongs to one patient: with another id it is empty again. */
export function useNurseHxDraft(consultationId: string) {
  const [held, hold] = useState({ consultationId, values: EMPTY_HX });
  if (held.consultationId !== consultationId) hold({ consultationId, values: EMPTY_HX });
  const { values } = held;

  const change = (changed: Partial<NurseHxValues> | ((now: NurseHxValues) => Partial<NurseHxValues>)) =>
    hold((now) => ({
      ...now,
      values: { ...now.values, ...(typeof changed === 'function' ? changed(now.values) : changed) },
    }));

  /** Fills only what is still empty. */
  const prefill = ({ consult, brief, ehrAllergies, ehrMedications, ehrConditions }: HxPrefill) =>
    change((now) => ({
      hxComplaint: now.hxComplaint || (consult.complaint ?? ''),
      hxAllergies: now.hxAllergies || knownOf(ehrAllergies, brief.allergies).join(', '),
      hxMedications: now.hxMedications || knownOf(ehrMedications, brief.medications).join(', '),
      hxPmh: now.hxPmh || ehrConditions.join(', '),
    }));

  return { values, change, formProps: { values, onChange: change }, prefill };
}
