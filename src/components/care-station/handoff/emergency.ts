/** Whoever is marked an emergency doesn't wait for an interview, nor for a weight. */
import { EMPTY_HX, HX_DOMAINS, type HxDomain, type NurseHxValues } from '@/components/consult/history/nurseHx';
import { getErrorCode } from '@/core/api/errors';

import type { PatientOnTheWay } from './sendPatient';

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

/** A history that is complete as it is: what nobody has asked is named as missing. It takes the place of the AI's. */
export const emergencyHx = (
  values: NurseHxValues,
  { yetToAsk, heard = [] }: PatientOnTheWay['history'],
): NurseHxValues => {
  const isAsked = (domain: HxDomain) => yetToAsk.length > 0 && ![...yetToAsk, ...ALWAYS_ASKED].includes(domain);
  const isMissing = (domain: HxDomain) => !isAsked(domain) && !isAnswered(domain, values);
  return {
    ...values,
    hxStory: toldOnce(values.hxStory, ...heard),
    // What the form begins with, nobody has said of them.
    hxSeverity: values.hxSeverity === EMPTY_HX.hxSeverity ? 'severe' : values.hxSeverity,
    hxMissingDomains: HX_DOMAINS.filter((domain) => values.hxMissingDomains.includes(domain) || isMissing(domain)),
  };
};

/** One after another, and nothing twice: the record may have what was said here. */
export const toldOnce = (...lines: string[]): string =>
  lines.reduce((told, line) => {
    const isTold = inSentences(told).includes(inSentences(line));
    return isTold ? told : [told, line].filter(Boolean).join('. ');
  }, '');

const inSentences = (words: string) => `. ${words}. `.replace(/\.+ /g, '. ');

export const isAnswered = (domain: HxDomain, values: Partial<NurseHxValues>): boolean =>
  ANSWERS[domain].some((name) => isGiven(values[name]));

const isGiven = (answer: unknown) => (typeof answer === 'string' ? !!answer.trim() : answer === true);
