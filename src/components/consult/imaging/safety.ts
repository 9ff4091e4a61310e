import type { RadiologyClinicalSafety } from '@/core/api/endpoints/radiology';
import { readNumber, UNREADABLE, valueOf } from '@/core/rules/typed';

export const NO_SAFETY_ANSWERS = {
  contrastRequired: false,
  pregnancyChecked: false,
  pregnancyPossible: false,
  contrastAllergyChecked: false,
  contrastAllergy: false,
  renalImpairment: false,
  metallicImplants: false,
  consentObtained: false,
  lmpDate: '',
  contrastAllergyDetails: '',
  egfr: '',
  creatinine: '',
};

/** The questions before a scan, as they stand on the screen. A text that its switch hides is kept. */
export type SafetyAnswers = typeof NO_SAFETY_ANSWERS;

export type SafetyFlag = keyof Omit<SafetyAnswers, 'lmpDate' | 'contrastAllergyDetails' | 'egfr' | 'creatinine'>;

/** No answer stops an order, but a number that can't be read would go missing from it. */
export function safetyFault(
  { egfr, creatinine }: Pick<SafetyAnswers, 'egfr' | 'creatinine'>,
  { signed = false } = {},
): string | false {
  const wanted = signed ? 'a valid number' : 'a valid non-negative number';
  if (readNumber(egfr, { signed }) === UNREADABLE) return `eGFR must be ${wanted}`;
  return readNumber(creatinine, { signed }) === UNREADABLE && `Serum creatinine must be ${wanted}`;
}

export const clinicalSafety = (answers: SafetyAnswers): RadiologyClinicalSafety => ({
  pregnancyChecked: answers.pregnancyChecked,
  lmpDate: (answers.pregnancyChecked && answers.lmpDate.trim()) || undefined,
  contrastAllergyChecked: answers.contrastAllergyChecked,
  contrastAllergyDetails: answers.contrastAllergyDetails.trim() || undefined,
  egfr: valueOf(readNumber(answers.egfr, { signed: true })),
  serumCreatinineMgDl: valueOf(readNumber(answers.creatinine, { signed: true })),
  consentObtained: answers.consentObtained,
  pregnancyPossible: answers.pregnancyPossible,
  renalImpairment: answers.renalImpairment,
  contrastAllergy: answers.contrastAllergy,
  metallicImplants: answers.metallicImplants,
});

/** An order's safety record, back on the screen. */
export const safetyAnswersOf = (safety: RadiologyClinicalSafety, contrastRequired: boolean): SafetyAnswers => ({
  contrastRequired,
  pregnancyChecked: safety.pregnancyChecked,
  pregnancyPossible: safety.pregnancyPossible ?? false,
  contrastAllergyChecked: safety.contrastAllergyChecked,
  contrastAllergy: safety.contrastAllergy ?? false,
  renalImpairment: safety.renalImpairment ?? false,
  metallicImplants: safety.metallicImplants ?? false,
  consentObtained: safety.consentObtained,
  lmpDate: safety.lmpDate ?? '',
  contrastAllergyDetails: safety.contrastAllergyDetails ?? '',
  egfr: String(safety.egfr ?? ''),
  creatinine: String(safety.serumCreatinineMgDl ?? ''),
});
