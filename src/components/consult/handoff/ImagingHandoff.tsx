import { useLoad } from '@/core/data/useLoad';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';

import { IMAGING_PRIORITIES, type ImagingPriority, loadCenters } from '../imaging/radiologyOrder';
import { type SafetyLine, SafetyQuestions } from '../imaging/SafetyQuestions';
import type { ImagingChoice } from './imagingPart';

const COMMON_MODALITIES = [
  { value: 'xray', label: 'X-ray' },
  { value: 'ultrasound', label: 'ULTRASOUND' },
  { value: 'ct', label: 'CT' },
  { value: 'mri', label: 'MRI' },
];

const SAFETY_LINES: SafetyLine[] = [
  ['contrastRequired', 'Contrast required'],
  ['kidneys'],
  ['pregnancyChecked', 'LMP / pregnancy checked'],
  ['lmpDate'],
  ['pregnancyPossible', 'Pregnancy possible'],
  ['contrastAllergyChecked', 'Contrast allergy screened'],
  ['renalImpairment', 'Renal impairment'],
  ['contrastAllergy', 'Contrast allergy'],
  ['contrastAllergyDetails', 'Contrast Allergy Details (if any)'],
  ['metallicImplants', 'Metallic implants'],
  ['consentObtained', 'Informed consent obtained'],
];

interface ImagingHandoffProps {
  choice: ImagingChoice;
  onChange: (choice: ImagingChoice) => void;
}

export function ImagingHandoff({ choice, onChange }: ImagingHandoffProps) {
  const { data: centers = [] } = useLoad('centers', loadCenters, { on: 'open' });
  const change = (changed: Partial<ImagingChoice>) => onChange({ ...choice, ...changed });
  return (
    <>
      {centers.length > 0 && (
        <Choices
          label="Target Radiology Center (optional)"
          clearable
          options={centers.map(({ facilityId, name }) => ({ value: facilityId, label: name }))}
          value={choice.centerId}
          onChange={(centerId: string | null) => change({ centerId })}
        />
      )}
      <Choices
        label="Modality"
        options={COMMON_MODALITIES}
        value={choice.modality}
        onChange={(modality: string) => change({ modality })}
      />
      <Choices
        label="Priority"
        options={IMAGING_PRIORITIES}
        value={choice.priority}
        onChange={(priority: ImagingPriority) => change({ priority })}
      />
      <Input
        label="Studies (comma-separated)"
        placeholder="Chest PA, Abdominal scan"
        value={choice.studies}
        onChangeText={(studies) => change({ studies, stagedLines: [] })}
      />
      <Input
        label="Clinical indication (optional)"
        multiline
        value={choice.indication}
        onChangeText={(indication) => change({ indication })}
      />
      <SafetyQuestions lines={SAFETY_LINES} answers={choice.safety} onChange={(safety) => change({ safety })} />
    </>
  );
}
