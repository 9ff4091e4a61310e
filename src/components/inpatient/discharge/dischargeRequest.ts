import type { DischargeBody } from '@/core/api/endpoints/inpatient';
import { getErrorMessage } from '@/core/api/errors';
import { lagosDay } from '@/core/rules/days';

export type DischargeForm = Record<
  'summary' | 'instructions' | 'disposition' | 'condition' | 'clinic' | 'referralNotes',
  string
>;

/** Nobody leaves without a follow-up: a week on by the hospital's calendar, with a referral to that clinic. */
export function dischargeRequest(form: DischargeForm, doctorId: string | undefined): DischargeBody {
  const { disposition, condition, clinic } = form;
  const instructions = form.instructions.trim();
  const referralNotes = form.referralNotes.trim();
  const date = lagosDay(7);
  return {
    summary: form.summary.trim() || undefined,
    followUpInstructions: instructions || undefined,
    dischargeDisposition: disposition,
    conditionAtDischarge: condition,
    followUpAppointment: {
      date,
      startTime: '09:00',
      doctorId,
      specialty: clinic,
      notes: referralNotes || instructions || 'Post-discharge follow-up review',
    },
    specialtyReferrals: [
      {
        specialty: clinic,
        clinicName: `${clinic} Clinic`,
        clinicDate: date,
        urgency: 'routine',
        referralReason: referralNotes || `Discharge referral to ${clinic} clinic`,
      },
    ],
  };
}

export function dischargeFailure(failure: unknown): string {
  const words = getErrorMessage(failure, 'Could not discharge');
  const isAboutMoney = /balance|payment|clearance/i.test(words);
  return isAboutMoney ? `${words} — toggle "Defer Remaining Balance to Credit" or settle bill first.` : words;
}
