/** Whoever is marked an emergency doesn't wait for an interview, nor for a weight. */
import { EMPTY_HX, HX_DOMAINS, type HxDomain, type NurseHxValues } from '@/components/consult/history/nurseHx';
import { getErrorCode } from '@/core/api/errors';

export const isHistoryRefused = (failure: unknown): boolean => getErrorCode(failure) === 'HX_INTAKE_INCOMPLETE';

const ANSWERS: Record<HxDomain, (keyof NurseHxValues)[]> = {
  allergies: ['hxAllergies'],
  medications: ['hxMedications'],
  pastMedical: ['hxPmh'],
  pastSurgical: ['hxPsh'],
  familyHistory: ['hxFamilyHistory'],
  socialHistory: ['hxSocialHistory'],
  reviewOfSystems: ['hxAssociatedSymptoms'],
  redFlagsScreened: ['hxRedFlags', 'hxRedFlagsNegative'],
  anythingElseForDoctor: ['hxAnythingElse', 'hxNothingElseConfirmed'],
};

/** Without these no history is taken for one. */
export const ALWAYS_ASKED: readonly string[] = ['redFlagsScreened', 'anythingElseForDoctor'];

/**
 * A history that is complete as it is: what nobody has asked is named as missing. Of whom the AI has begun to ask, that is
 * what it has `yetToAsk`.
 */
export const emergencyHx = (values: NurseHxValues, yetToAsk: readonly string[]): NurseHxValues => {
  const isAsked = (domain: HxDomain) => yetToAsk.length > 0 && ![...yetToAsk, ...ALWAYS_ASKED].includes(domain);
  const isMissing = (domain: HxDomain) => !isAsked(domain) && !ANSWERS[domain].some((name) => isGiven(values[name]));
  return {
    ...values,
    // What the form begins with, nobody has said of them.
    hxSeverity: values.hxSeverity === EMPTY_HX.hxSeverity ? 'severe' : values.hxSeverity,
    hxMissingDomains: HX_DOMAINS.filter((domain) => values.hxMissingDomains.includes(domain) || isMissing(domain)),
  };
};

const isGiven = (answer: unknown) => (typeof answer === 'string' ? !!answer.trim() : answer === true);

/**
 * Nothing goes before an emergency: in a dead spot the doctor would hear of it half a minute later. Whether a history is
 * missing the server knows alone, since it may have been taken elsewhere: only where it asks for one does it get one.
 */
export async function sendAtOnce<Answer>(
  send: () => Promise<Answer>,
  giveHistory: () => Promise<unknown>,
): Promise<Answer> {
  try {
    return await send();
  } catch (failure) {
    if (!isHistoryRefused(failure)) throw failure;
    await giveHistory();
    return send();
  }
}
