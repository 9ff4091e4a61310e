import { useState } from 'react';

import { consultationsApi } from '@/core/api/endpoints/consultations';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/Input';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { useAction } from '@/ui/useAction';
import { useLock } from '@/ui/useLock';

import {
  asTyped,
  type HistoryField,
  historyRequest,
  type KnownHistory,
  storedHistory,
  type TypedHistory,
} from './structuredHistory';

interface HistorySheetProps extends KnownHistory {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  onSaved: () => unknown;
}

const FIELDS: [name: HistoryField, label: string, placeholder?: string][] = [
  ['allergies', 'Allergies (comma-separated)', 'e.g. Penicillin, Contrast dye'],
  ['pastMedicalHistory', 'Chronic Conditions', 'e.g. Hypertension, Type 2 DM'],
  ['currentMedications', 'Current Medications', 'e.g. Lisinopril 10mg OD'],
  ['pastSurgical', 'Past Surgical History', 'e.g. Appendectomy 2018'],
  ['familyHistory', 'Family History', 'e.g. Father - CAD'],
  ['socialHistory', 'Social History', 'Smoking, alcohol, occupation...'],
  ['notes', 'Clinical Notes'],
];

export function DoctorStructuredHistorySheet(props: HistorySheetProps) {
  return props.visible && <History key={props.consultationId} {...props} />;
}

function History({ onClose, consultationId, onSaved, ...known }: HistorySheetProps) {
  // Only what the doctor has changed: a summary that arrives late fills the other fields, and no more.
  const [typed, setTyped] = useState<TypedHistory>({});
  const stored = storedHistory(known);
  const { run, busy } = useAction();
  const isLocked = useLock(busy());

  const save = async () => {
    const isSaved = await run(
      'save',
      () => consultationsApi.recordHistory(consultationId, historyRequest(known, typed)),
      {
        ok: 'Structured patient history saved',
        fail: 'Could not save structured history',
        then: () => onSaved(),
      },
    );
    if (isSaved) onClose();
  };

  return (
    <Sheet visible onClose={onClose} title="Record Structured History" locked={isLocked}>
      <Stack>
        {FIELDS.map(([name, label, placeholder]) => (
          <Input
            key={name}
            label={label}
            placeholder={placeholder}
            multiline={name === 'notes'}
            value={typed[name] ?? asTyped(stored[name])}
            onChangeText={(text) => setTyped((now) => ({ ...now, [name]: text }))}
          />
        ))}
        <Button label="Save Structured History" size="lg" loading={busy()} onPress={() => void save()} />
      </Stack>
    </Sheet>
  );
}
