import type { RadiologyStudyLine } from '@/core/api/endpoints/radiology';
import { commaList } from '@/core/rules/typed';
import { labelOf } from '@/core/rules/words';

import type { ImagingPriority, StagedRadiologyReferral } from '../imaging/radiologyOrder';
import { clinicalSafety, NO_SAFETY_ANSWERS, type SafetyAnswers, safetyAnswersOf } from '../imaging/safety';

/** The imaging order of a handoff, as it stands on the sheet. */
export interface ImagingChoice {
  centerId: string | null;
  studies: string;
  /** The lines of a staged order, with their ids and prices, until the studies' text is edited. */
  stagedLines: RadiologyStudyLine[];
  modality: string;
  priority: ImagingPriority;
  indication: string;
  safety: SafetyAnswers;
}

export const NO_IMAGING: ImagingChoice = {
  centerId: null,
  studies: '',
  stagedLines: [],
  modality: 'xray',
  priority: 'routine',
  indication: '',
  safety: NO_SAFETY_ANSWERS,
};

const MODALITY_OF_WORD = { mri: 'mri', ct: 'ct', ultrasound: 'ultrasound', us: 'ultrasound' };

export const imagingOfStaged = (staged: StagedRadiologyReferral): ImagingChoice => ({
  centerId: staged.centerId,
  studies: staged.studies.map(({ studyName, name }) => studyName || name).join(', '),
  stagedLines: staged.studies,
  modality: labelOf(MODALITY_OF_WORD, staged.studies[0]?.modality?.trim().toLowerCase(), 'xray'),
  priority: staged.priority,
  indication: staged.clinicalIndication,
  safety: safetyAnswersOf(staged.clinicalSafety, staged.contrastRequired),
});

export const studyLinesOf = ({ stagedLines, studies, modality }: ImagingChoice): RadiologyStudyLine[] =>
  stagedLines.length
    ? stagedLines.map(({ studyId, name, price, ...line }) => ({
        studyId,
        name,
        modality: line.modality || modality,
        price,
      }))
    : commaList(studies).map((name) => ({ name, modality }));

/** Nothing without a study. */
export function imagingPart(choice: ImagingChoice) {
  const studies = studyLinesOf(choice);
  if (!studies.length) return undefined;
  const safety = clinicalSafety(choice.safety);
  const allergy = safety.contrastAllergyDetails ?? (safety.contrastAllergy && 'Contrast allergy');
  const lmp = choice.safety.lmpDate.trim();
  const notes = [
    safety.renalImpairment && 'Renal impairment flagged',
    safety.metallicImplants && 'Metallic implants / pacemaker flagged',
    safety.egfr !== undefined && `eGFR: ${safety.egfr}`,
    safety.serumCreatinineMgDl !== undefined && `Creatinine: ${safety.serumCreatinineMgDl} mg/dL`,
    lmp && `LMP: ${lmp}`,
    safety.consentObtained && 'Consent obtained',
  ];
  return {
    radiologyCenterId: choice.centerId || undefined,
    studies,
    priority: choice.priority,
    contrastRequired: choice.safety.contrastRequired,
    allergies: allergy ? [allergy] : [],
    pregnancyStatus: safety.pregnancyPossible ? 'pregnant' : safety.pregnancyChecked ? 'not_pregnant' : 'unknown',
    clinicalSafety: safety,
    notes: notes.filter(Boolean).join('; ') || undefined,
    clinicalIndication: choice.indication.trim() || undefined,
  };
}
