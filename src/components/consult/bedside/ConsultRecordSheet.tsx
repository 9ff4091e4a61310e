import { useState } from 'react';

import { BEDSIDE_FIELDS } from '@/components/patient-identity/vitals/bedsideFields';
import { typedVital, unreadableVital, type VitalField } from '@/components/patient-identity/vitals/typedVitals';
import { VitalInputs } from '@/components/patient-identity/vitals/VitalInputs';
import { pocApi } from '@/core/api/endpoints/careConnect';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { useAction } from '@/ui/useAction';
import { compact, useFields } from '@/ui/useFields';

import { PocComposer } from './PocComposer';
import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';

interface ConsultRecordSheetProps {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  refresh: () => unknown;
}

const VITALS: VitalField<'bp' | 'temp' | 'hr' | 'spo2'>[][] = [
  [BEDSIDE_FIELDS.bp],
  [BEDSIDE_FIELDS.temp, BEDSIDE_FIELDS.hr],
  [BEDSIDE_FIELDS.spo2],
];

/** Vitals and rapid tests from the bedside, for the doctor who has the consultation open. */
export function ConsultRecordSheet(props: ConsultRecordSheetProps) {
  return props.visible && <BedsideRecord key={props.consultationId} {...props} />;
}

function BedsideRecord({ onClose, consultationId, refresh }: ConsultRecordSheetProps) {
  const { fields, set } = useFields({ bp: '', temp: '', hr: '', spo2: '' });
  const [tests, setTests] = useState<PointOfCareTest[]>([]);
  const { run, busy } = useAction();
  const isLocked = busy();

  const save = () => {
    const { bp, temp, hr, spo2 } = fields;
    const vitals = compact({ bp, temp: typedVital(temp), hr: typedVital(hr), spo2: typedVital(spo2) });
    const record = {
      pointOfCareTests: tests.length ? tests : undefined,
      vitals: Object.keys(vitals).length ? vitals : undefined,
    };
    const isEmpty = !record.pointOfCareTests && !record.vitals;
    void run('save', () => pocApi.addToConsult(consultationId, record), {
      check: () => unreadableVital(VITALS.flat(), fields) ?? (isEmpty && 'Add at least one vital or rapid test'),
      ok: 'Added to this patient',
      fail: 'Could not add records',
      refresh,
      then: onClose,
    });
  };

  return (
    <Sheet visible onClose={onClose} title="Add vitals / rapid test" locked={isLocked}>
      <Stack gap="base">
        <Caption text="Push a bedside vital or rapid-test result to the reviewing doctor. All fields are optional." />
        <Section title="Vitals">
          <VitalInputs rows={VITALS} texts={fields} onType={set} />
        </Section>
        <Section title="Rapid tests">
          <PocComposer tests={tests} onChange={setTests} />
        </Section>
        <Button label="Add to patient" size="lg" loading={busy()} onPress={save} />
      </Stack>
    </Sheet>
  );
}
