import { fieldsOf, isRecord } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';

/** What the server did with a completed consultation's handoff. */
export interface HandoffResult {
  pharmacy?: { patientMustChoose: boolean };
  lab?: { patientMustChoose: boolean };
  referralId?: string;
  followUpSuggestionId?: string;
}

export function readHandoffResult(answer: unknown): HandoffResult {
  const { pharmacy, lab, referralId, followUpSuggestionId } = fieldsOf(answer);
  return {
    pharmacy: readRouted(pharmacy),
    lab: readRouted(lab),
    referralId: firstStr(referralId),
    followUpSuggestionId: firstStr(followUpSuggestionId),
  };
}

const readRouted = (part: unknown) => (isRecord(part) ? { patientMustChoose: !!part.patientMustChoose } : undefined);

export const handoffLines = ({ pharmacy, lab, referralId, followUpSuggestionId }: HandoffResult): string[] =>
  [
    pharmacy &&
      (pharmacy.patientMustChoose
        ? 'Prescription ready — patient will choose a pharmacy'
        : 'Prescription routed to a pharmacy'),
    lab &&
      (lab.patientMustChoose ? 'Lab order created — patient will choose a lab' : 'Lab order routed to the laboratory'),
    referralId && 'Referral sent',
    followUpSuggestionId && 'Follow-up sent to the front desk to book',
  ].flatMap((line) => line || []);
