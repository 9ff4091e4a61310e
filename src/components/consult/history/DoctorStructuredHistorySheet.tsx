import { consultationsApi } from '@/core/api/endpoints/consultations';
import { type Field, FormSheet } from '@/ui/FormSheet';

import { asTyped, type HistoryField, historyRequest, type KnownHistory, storedHistory } from './structuredHistory';

interface HistorySheetProps extends KnownHistory {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  onSaved: () => unknown;
}

const FIELDS: Field<HistoryField>[] = [
  { name: 'allergies', label: 'Allergies (comma-separated)', placeholder: 'e.g. Penicillin, Contrast dye' },
  { name: 'pastMedicalHistory', label: 'Chronic Conditions', placeholder: 'e.g. Hypertension, Type 2 DM' },
  { name: 'currentMedications', label: 'Current Medications', placeholder: 'e.g. Lisinopril 10mg OD' },
  { name: 'pastSurgical', label: 'Past Surgical History', placeholder: 'e.g. Appendectomy 2018' },
  { name: 'familyHistory', label: 'Family History', placeholder: 'e.g. Father - CAD' },
  { name: 'socialHistory', label: 'Social History', placeholder: 'Smoking, alcohol, occupation...' },
  { name: 'notes', label: 'Clinical Notes', multiline: true },
];

export function DoctorStructuredHistorySheet(props: HistorySheetProps) {
  const { visible, onClose, consultationId, onSaved, ...known } = props;
  const stored = storedHistory(known);
  return (
    <FormSheet
      key={consultationId}
      visible={visible}
      onClose={onClose}
      title="Record Structured History"
      fields={FIELDS}
      initial={Object.fromEntries(FIELDS.map(({ name }) => [name, asTyped(stored[name])]))}
      submit="Save Structured History"
      send={(typed) => consultationsApi.recordHistory(consultationId, historyRequest(known, typed))}
      ok="Structured patient history saved"
      fail="Could not save structured history"
      then={() => onSaved()}
    />
  );
}
