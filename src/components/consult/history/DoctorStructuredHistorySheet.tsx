import { consultationsApi, type StructuredHistory } from '@/core/api/endpoints/consultations';
import { FormSheet } from '@/ui/FormSheet';
import type { Field } from '@/ui/useForm';

import {
  addedTo,
  asTyped,
  type HistoryField,
  historyRequest,
  type KnownHistory,
  storedHistory,
} from './structuredHistory';

interface HistorySheetProps extends KnownHistory {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  /** The server has taken it. */
  onSaved: (history: StructuredHistory) => void;
  refresh: () => unknown;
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
  const { visible, onClose, consultationId, onSaved, refresh, ...known } = props;
  const stored = storedHistory(known);
  const send = async (typed: Record<HistoryField, string>) => {
    const written = historyRequest(known, typed);
    const history = known.patientSummary
      ? written
      : addedTo(await consultationsApi.patientSummary(consultationId), written);
    await consultationsApi.recordHistory(consultationId, history);
    onSaved(history);
  };
  return (
    <FormSheet
      key={consultationId}
      visible={visible}
      onClose={onClose}
      title="Record Structured History"
      fields={FIELDS}
      initial={Object.fromEntries(FIELDS.map(({ name }) => [name, asTyped(stored[name])]))}
      submit="Save Structured History"
      send={send}
      ok="Structured patient history saved"
      fail="Could not save structured history"
      refresh={refresh}
    />
  );
}
