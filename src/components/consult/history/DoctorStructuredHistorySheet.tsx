import { consultationsApi, type StructuredHistory } from '@/core/api/endpoints/consultations';
import type { Field, Values } from '@/ui/sending/form';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { latestOf } from '../latestOf';
import { type HistoryField, historyRequest, type KnownHistory, offeredHistory } from './structuredHistory';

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
  const send = async (typed: Values<HistoryField>, { over }: { over: Values<HistoryField> }) => {
    // A colleague may have recorded an allergy since.
    const read = () => consultationsApi.patientSummary(consultationId);
    const patientSummary = await latestOf(`history ${consultationId}`, read, known.patientSummary);
    const history = historyRequest({ ...known, patientSummary }, over, typed);
    await consultationsApi.recordHistory(consultationId, history);
    onSaved(history);
  };
  const offered = offeredHistory(known);
  const isRecorded = (typed: Record<HistoryField, string>) =>
    Object.values(historyRequest(known, offered, typed)).every((change) => change === undefined);
  return (
    <FormSheet
      key={consultationId}
      visible={visible}
      onClose={onClose}
      title="Record Structured History"
      intro={known.patientSummary ? undefined : 'The recorded history is not loaded. What you enter is added to it.'}
      fields={FIELDS}
      initial={offered}
      thing={`history ${consultationId}`}
      seen={(typed) => (known.patientSummary ? Number(isRecorded(typed)) : undefined)}
      submit="Save Structured History"
      send={send}
      ok="Structured patient history saved"
      fail="Could not save structured history"
      refresh={refresh}
    />
  );
}
