import { radiologyStaffApi, type RadiologyStudyBody } from '@/core/api/endpoints/radiology';
import { MODALITIES } from '@/core/rules/choices';
import { readAmount, readNumber, valueOf } from '@/core/rules/typed';
import { Chip } from '@/ui/Chip';
import { timesIn, useSheetDraft } from '@/ui/sending/useDraft';
import type { Field, Values } from '@/ui/sending/form';
import { FormSheet } from '@/ui/sheets/FormSheet';

import type { RadiologyStudy } from './useStudies';

type Name = 'name' | 'modality' | 'bodyPart' | 'price' | 'duration' | 'prep';

const FIELDS: Field<Name>[] = [
  { name: 'name', label: 'Study Name', placeholder: 'e.g. Pelvic Ultrasound' },
  { name: 'modality', label: 'Modality', options: MODALITIES },
  { name: 'bodyPart', label: 'Body Part (optional)', placeholder: 'e.g. Abdomen / Pelvis' },
  { name: 'price', label: 'Tariff Price (₦)', placeholder: 'e.g. 12000', keyboardType: 'numeric' },
  { name: 'duration', label: 'Duration (minutes)', placeholder: '30', keyboardType: 'numeric' },
  {
    name: 'prep',
    label: 'Prep Instructions (optional)',
    placeholder: 'e.g. Full bladder 30 mins prior',
    multiline: true,
  },
];

interface StudySheetProps {
  centerId: string;
  /** None for a new one. */
  study?: RadiologyStudy;
  /** What the catalogue lists by now. */
  listed?: RadiologyStudy[];
  onSaved: () => Promise<void>;
  onClose: () => void;
}

export function StudySheet({ centerId, study, listed, onSaved, onClose }: StudySheetProps) {
  const subject = `study ${study?.id ?? 'new'}`;
  const [contrast, setContrast, sendAll] = useSheetDraft<boolean | undefined>(`${subject} contrast`, undefined);
  const contrastCapable = contrast ?? study?.contrastCapable ?? false;
  const save = (values: Values<Name>) => {
    const body = bodyOf(values, contrastCapable);
    return study?.id
      ? radiologyStaffApi.updateStudy(centerId, study.id, body)
      : radiologyStaffApi.addStudy(centerId, body);
  };
  return (
    <FormSheet
      visible
      thing={subject}
      onClose={onClose}
      title={study ? 'Edit Study' : 'Add Study'}
      fields={FIELDS}
      initial={textsOf(study)}
      check={(values) =>
        !(values.name.trim() && valueOf(readAmount(values.price))) && 'Study name and positive price (₦) are required'
      }
      send={(values) => sendAll(() => save(values))}
      submit="Save Study"
      ok={study?.id ? 'Study updated' : 'Study added to catalog'}
      fail="Could not save study"
      buzz="success"
      refresh={onSaved}
      seen={(typed) => (study ? undefined : timesIn(listed?.map(textsOf).map(lineOf), lineOf(typed)))}
    >
      <Chip
        label={contrastCapable ? '✓ Contrast Capable' : 'Non-Contrast Only'}
        selected={contrastCapable}
        onPress={() => setContrast(!contrastCapable)}
      />
    </FormSheet>
  );
}

const textsOf = (study?: RadiologyStudy): Values<Name> => ({
  name: study?.name ?? '',
  modality: study?.modality?.toLowerCase() ?? 'ultrasound',
  bodyPart: study?.bodyPart ?? '',
  price: String(study?.price || ''),
  duration: String(study?.duration ?? 30),
  prep: study?.prepInstructions ?? '',
});

/** With another price it is another tariff. */
const lineOf = (values: Values<Name>) => JSON.stringify(bodyOf(values, false));

const bodyOf = (
  { name, modality, bodyPart, price, duration, prep }: Values<Name>,
  contrastCapable: boolean,
): RadiologyStudyBody => ({
  name: name.trim(),
  modality: modality.trim(),
  bodyPart: bodyPart.trim() || undefined,
  price: valueOf(readAmount(price)),
  duration: valueOf(readNumber(duration)) || 30,
  prepInstructions: prep.trim() || undefined,
  contrastCapable,
});
