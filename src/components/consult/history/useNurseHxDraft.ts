import { knownOf } from '@/components/queue/brief/clinicalText';
import { useDraft } from '@/ui/useDraft';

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

/** A history while it is taken, which belongs to one patient. */
export function useNurseHxDraft(consultationId: string) {
  const [values, setValues] = useDraft(`nurse history ${consultationId}`, EMPTY_HX);
  const change = (changed: Partial<NurseHxValues> | ((now: NurseHxValues) => Partial<NurseHxValues>)) =>
    setValues((now) => ({ ...now, ...(typeof changed === 'function' ? changed(now) : changed) }));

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
