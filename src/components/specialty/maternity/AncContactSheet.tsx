import { maternityApi } from '@/core/api/endpoints/maternity';
import { notesOf } from '@/core/rules/clinical/takenAt';
import { readNumber, UNREADABLE, valueOf } from '@/core/rules/typed';
import { useFacilityId } from '@/core/session/useFacilityId';
import { FormSheet } from '@/ui/sheets/FormSheet';

import type { PregnancyRecord } from './pregnancy';

// The usual values are hints only: a reading that nobody took must not reach the record.
const READINGS = [
  { name: 'weeks', label: 'GA (weeks)', placeholder: '28', keyboardType: 'number-pad' },
  { name: 'weightKg', label: 'Weight (kg)', placeholder: '68.5', keyboardType: 'decimal-pad' },
  { name: 'systolicBP', label: 'BP Systolic', placeholder: '118', keyboardType: 'number-pad' },
  { name: 'diastolicBP', label: 'BP Diastolic', placeholder: '76', keyboardType: 'number-pad' },
  { name: 'fetalHeartRate', label: 'Fetal HR (bpm)', placeholder: '144', keyboardType: 'number-pad' },
  { name: 'fundalHeightCm', label: 'Fundal Ht (cm)', placeholder: '28', keyboardType: 'decimal-pad' },
] as const;

const measured = (typed: string) => valueOf(readNumber(typed)) ?? null;

interface AncContactSheetProps {
  pregnancy: PregnancyRecord;
  refresh: () => unknown;
  onClose: () => void;
}

export function AncContactSheet({ pregnancy, ...sheet }: AncContactSheetProps) {
  const facilityId = useFacilityId();
  const { contactsId = '' } = pregnancy;
  return (
    <FormSheet
      {...sheet}
      visible
      title={`Record ANC Visit — ${pregnancy.name}`}
      about={pregnancy.name}
      fields={[
        ...READINGS.map((reading) => ({ ...reading, half: true })),
        {
          name: 'notes',
          label: 'ANC Assessment & Plan',
          placeholder: 'Fetal presentation, IPTp-SP, iron/folate, urine dipstick...',
          multiline: true,
        },
      ]}
      check={(values) => {
        const unreadable = READINGS.find(({ name }) => readNumber(values[name]) === UNREADABLE);
        return contactsId ? unreadable && `${unreadable.label} must be a number.` : 'Missing pregnancy record ID.';
      }}
      send={(values, { at }) =>
        maternityApi.recordAncContact(facilityId, contactsId, {
          contactNumber: pregnancy.nextContactNumber,
          gestationalAgeWeeks: measured(values.weeks) ?? undefined,
          findings: {
            systolicBP: measured(values.systolicBP),
            diastolicBP: measured(values.diastolicBP),
            weightKg: measured(values.weightKg),
            fetalHeartRate: measured(values.fetalHeartRate),
            fundalHeightCm: measured(values.fundalHeightCm),
            notes: notesOf(at, values.notes.trim()) || null,
          },
        })
      }
      submit="Save ANC Contact"
      ok="Antenatal contact recorded."
      fail="Could not record ANC visit."
      buzz="success"
      draft={`contact ${contactsId}`}
      readings={`contact ${contactsId}`}
    />
  );
}
