import { safetyFault } from '@/components/consult/imaging/safety';
import type { RadiologyOrderRequest, RadiologyStudyLine } from '@/core/api/endpoints/radiology';
import { finiteNumber } from '@/core/rules/numbers';
import { readAmount, readNumber, UNREADABLE, valueOf } from '@/core/rules/typed';

import type { RadiologyStudy } from '../catalog/useStudies';

export const BLANK_TEXTS = {
  patientName: '',
  patientPhone: '',
  priority: 'routine',
  indication: '',
  customName: '',
  customModality: 'ultrasound',
  customPrice: '',
  lmpDate: '',
  allergyDetails: '',
  creatinine: '',
  egfr: '',
  doctorName: '',
  clinic: '',
  doctorPhone: '',
  commission: '',
};

export const BLANK_SWITCHES = {
  contrastRequired: false,
  pregnancyChecked: false,
  contrastAllergyChecked: false,
  consentObtained: false,
};

/** What can't be read would go missing from the order without a word. What isn't on show holds nobody up. */
export function unreadableIn(texts: typeof BLANK_TEXTS, { contrastRequired }: typeof BLANK_SWITCHES): string | false {
  const fault = (typed: string, name: string) =>
    readNumber(typed, { signed: true }) === UNREADABLE && `${name} must be a valid number`;
  return (
    (!!texts.customName.trim() && readAmount(texts.customPrice) === UNREADABLE && 'The price must be a valid number') ||
    (contrastRequired && safetyFault(texts, { signed: true })) ||
    fault(texts.commission, 'The commission') ||
    (!(texts.doctorName.trim() || texts.clinic.trim()) &&
      !!(texts.doctorPhone.trim() || texts.commission.trim()) &&
      'Enter the name of the referring doctor or clinic')
  );
}

/** The order that the intake form makes. What a switch hides is sent all the same. */
export function newOrderOf(
  texts: typeof BLANK_TEXTS,
  { contrastRequired, ...checks }: typeof BLANK_SWITCHES,
  chosen: RadiologyStudy[],
): RadiologyOrderRequest {
  const typed = (name: keyof typeof texts) => texts[name].trim() || undefined;
  const number = (name: keyof typeof texts) => finiteNumber(texts[name]) ?? undefined;
  const priced = (price = 0) => (price > 0 ? price : undefined);

  const studies = chosen.map(({ id, name, modality, bodyPart, price }): RadiologyStudyLine => ({
    studyId: id,
    name,
    modality,
    bodyPart,
    price: priced(price),
  }));
  const custom = typed('customName');
  if (custom)
    studies.push({
      name: custom,
      modality: texts.customModality,
      price: priced(valueOf(readAmount(texts.customPrice))),
    });

  // A letter may name the clinic alone, which is owed its commission all the same.
  const doctor = typed('doctorName') ?? typed('clinic');
  return {
    patientName: typed('patientName'),
    patientPhone: typed('patientPhone'),
    studies,
    priority: texts.priority,
    clinicalIndication: typed('indication'),
    contrastRequired,
    clinicalSafety: {
      ...checks,
      lmpDate: typed('lmpDate'),
      contrastAllergyDetails: typed('allergyDetails'),
      serumCreatinineMgDl: number('creatinine'),
      egfr: number('egfr'),
    },
    referringDoctor: doctor
      ? { name: doctor, clinic: typed('clinic'), phone: typed('doctorPhone'), commissionRatePct: number('commission') }
      : undefined,
  };
}
