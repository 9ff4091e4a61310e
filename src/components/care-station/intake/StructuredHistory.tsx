import { PocComposer } from '@/components/consult/bedside/PocComposer';
import type { NurseHxValues } from '@/components/consult/history/nurseHx';
import { NurseHxFormBody, type HxRow } from '@/components/consult/history/NurseHxFormBody';
import { useLoad } from '@/core/data/useLoad';
import { Button } from '@/ui/Button';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { useBusy, useStation, useStationState } from '../station/station';
import { StationVitalsForm } from './StationVitalsForm';
import { handleSaveStructuredAndVitals, readRecordedHx } from './stationPatient';
import { StaffObservations } from './StaffObservations';

const ANSWERS: HxRow[] = [
  ['hxComplaint', 'Presenting Complaint *', 'Primary symptom & reason for visit'],
  ['hxDuration', 'Duration', 'e.g. 2 days'],
  ['hxNotes', 'Clinical Notes / HPI', 'Additional clinical notes'],
  ['hxAssociatedSymptoms', 'Associated Symptoms', 'e.g. chills, cough, nausea'],
  ['hxRedFlags', 'Red Flags / Urgent Symptoms', 'e.g. chest pain, shortness of breath'],
  ['hxPmh', 'Past Medical History', 'e.g. hypertension, diabetes, asthma'],
  ['hxPsh', 'Past Surgical History', 'e.g. Appendectomy 2018, or None'],
  ['hxFamilyHistory', 'Family History', 'e.g. Maternal diabetes, or None'],
  ['hxSocialHistory', 'Social History', 'e.g. Non-smoker'],
  ['hxMedications', 'Current Medications', 'e.g. Amlodipine 5mg'],
  ['hxAllergies', 'Allergies', 'e.g. Penicillin or NKDA'],
  ['hxAnythingElse', 'Anything Else Patient Wants the Doctor to Know', 'Any extra concerns from the patient'],
];

const JUDGEMENTS: HxRow[] = [
  ['hxMissingDomains', 'Unable to obtain / missing domains (non-blocking)'],
  ['hxSeverity', 'Severity'],
];

/** The history as a clinician takes it, with rapid tests and vitals. */
export function StructuredHistory() {
  const station = useStation();
  const hx = useStationState((state) => state.hx);
  const tests = useStationState((state) => state.tests);
  const areSent = useStationState(({ sentVitals }) => sentVitals.tests === tests);
  const isCompleted = useStationState(({ progress }) => progress.isCompleted);
  const isSaving = useBusy('history');
  useLoad('recorded', () => readRecordedHx(station), { on: 'open' });
  const change = (changed: Partial<NurseHxValues>) => station.set((now) => ({ hx: { ...now.hx, ...changed } }));
  return (
    <Stack>
      <NurseHxFormBody layout={ANSWERS} values={hx} onChange={change} />
      <StaffObservations
        label="Additional Nurse / Clinician Observations (Optional)"
        placeholder="e.g. Physical impression, hydration, distress"
      />
      <NurseHxFormBody layout={JUDGEMENTS} values={hx} onChange={change} />
      <Text variant="label" muted>
        Rapid Diagnostic Tests / POCT (optional)
      </Text>
      <PocComposer tests={tests} onChange={(changed) => station.set({ tests: changed })} areSent={areSent} />
      <StationVitalsForm />
      <Button
        label={isCompleted ? 'Update Hx & Vitals' : 'Save Vitals & Complete Hx Intake'}
        variant={isCompleted ? 'secondary' : 'primary'}
        loading={isSaving}
        onPress={() => handleSaveStructuredAndVitals(station)}
      />
    </Stack>
  );
}
