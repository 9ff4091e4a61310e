import {
  type RadiologyClinicalSafety,
  radiologyStaffApi,
  type RadiologyStudyLine,
} from '@/core/api/endpoints/radiology';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';
import { compact } from '@/ui/sending/useFields';

export const IMAGING_PRIORITIES = [
  { value: 'routine', label: 'ROUTINE' },
  { value: 'urgent', label: 'URGENT' },
  { value: 'stat', label: 'STAT' },
] as const;

export type ImagingPriority = (typeof IMAGING_PRIORITIES)[number]['value'];

/** An order for another centre: it travels with the consultation's completion, not before. */
export interface StagedRadiologyReferral {
  centerId: string;
  centerName?: string;
  studies: RadiologyStudyLine[];
  priority: ImagingPriority;
  clinicalIndication: string;
  contrastRequired: boolean;
  clinicalSafety: RadiologyClinicalSafety;
  /** It was sent by itself, and nobody knows whether it has arrived: until that is settled no handoff takes it along. */
  mayBeSent?: boolean;
}

/** Two orders for one centre travel as one, each study once: what is known of the patient from either counts. */
export function combined(former: StagedRadiologyReferral, next: StagedRadiologyReferral): StagedRadiologyReferral {
  const urgency = (order: StagedRadiologyReferral) =>
    IMAGING_PRIORITIES.findIndex(({ value }) => value === order.priority);
  const [before, now] = [former.clinicalSafety, next.clinicalSafety];
  return {
    ...next,
    studies: [...former.studies.filter((study) => !next.studies.some(isSameStudy(study))), ...next.studies],
    priority: urgency(former) > urgency(next) ? former.priority : next.priority,
    clinicalIndication: [...new Set([former.clinicalIndication, next.clinicalIndication])].join('; '),
    contrastRequired: former.contrastRequired || next.contrastRequired,
    clinicalSafety: {
      ...before,
      ...compact<RadiologyClinicalSafety>(now),
      pregnancyChecked: before.pregnancyChecked || now.pregnancyChecked,
      pregnancyPossible: before.pregnancyPossible || now.pregnancyPossible,
      contrastAllergyChecked: before.contrastAllergyChecked || now.contrastAllergyChecked,
      contrastAllergy: before.contrastAllergy || now.contrastAllergy,
      renalImpairment: before.renalImpairment || now.renalImpairment,
      metallicImplants: before.metallicImplants || now.metallicImplants,
      consentObtained: before.consentObtained && now.consentObtained,
    },
  };
}

const isSameStudy = (one: RadiologyStudyLine) => (other: RadiologyStudyLine) =>
  one.studyId === other.studyId && one.name === other.name && one.modality === other.modality;

export interface RadiologyCenterOption {
  facilityId: string;
  name: string;
}

export const loadCenters = async (): Promise<RadiologyCenterOption[]> =>
  listOf(await radiologyStaffApi.centers()).flatMap((entry) => {
    const center = fieldsOf(entry);
    const facilityId = firstStr(center.facilityId, center.id);
    return facilityId ? [{ facilityId, name: firstStr(center.name) ?? 'Radiology Center' }] : [];
  });

/** What a centre offers now, each study as the line that would order it. */
export const loadStudyLines = async (centerId: string): Promise<RadiologyStudyLine[]> =>
  listOf(await radiologyStaffApi.getStudies(centerId)).flatMap((entry) => {
    const study = fieldsOf(entry);
    const name = firstStr(study.name);
    if (!name || study.isActive === false || study.active === false) return [];
    const studyId = firstStr(study.studyId, study.id);
    const price = finiteNumber(study.price) ?? undefined;
    return [{ studyId, name, studyName: name, modality: text(study.modality), price }];
  });
