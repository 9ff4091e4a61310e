import { useState } from 'react';

import { type HospitalPatientMatch, PatientPicker } from '@/components/shared/PatientPicker';
import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { isRefusal } from '@/core/api/errors';
import { choicesOf } from '@/core/rules/choices';
import { Choices } from '@/ui/fields/Choices';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { useBedChoice } from './useBedChoice';

const TYPES = choicesOf(['elective', 'emergency', 'maternity']);
const BEDS_OFFERED = 12;

interface AdmitSheetProps {
  facilityId: string;
  visible: boolean;
  onClose: () => void;
  onAdmitted: () => unknown;
}

/** Wards and beds that can't be read are left out without a word: a patient can be admitted before a bed is found. */
export function AdmitSheet({ facilityId, visible, onClose, onAdmitted }: AdmitSheetProps) {
  const [patient, setPatient] = useState<HospitalPatientMatch | null>(null);
  const [admissionType, setAdmissionType] = useState('elective');
  const { wards, wardId, beds, freeBeds, bedId, chooseWard, chooseBed } = useBedChoice(visible ? facilityId : '', {
    offer: (all) => all.filter(({ status = 'available' }) => status === 'available').slice(0, BEDS_OFFERED),
  });
  const chooseAndRecount = (other: string) => {
    chooseWard(other);
    void wards.reload();
  };

  /** Nothing of this patient is there for the next; the ward is. The diagnosis comes back with its patient. */
  const close = () => {
    setPatient(null);
    chooseBed(null);
    onClose();
  };

  const admit = ({ diagnosis }: { diagnosis: string }) =>
    inpatientApi.createAdmission(facilityId, {
      patientId: patient?.id ?? '',
      patientName: patient?.name ?? '',
      primaryDiagnosis: diagnosis.trim(),
      wardId,
      bedId,
      admissionType,
    });
  return (
    <FormSheet
      visible={visible}
      onClose={close}
      title="Admit Patient"
      draft={patient ? `admission of ${patient.id}` : undefined}
      above={
        <>
          <PatientPicker
            facilityId={facilityId}
            label="Find registered patient"
            placeholder="Search by name, phone or MRN"
            chosenLabel="Selected patient"
            max={5}
            chosen={patient}
            onChoose={setPatient}
          />
          <Choices label="Admission type" options={TYPES} value={admissionType} onChange={setAdmissionType} />
          {!!wardId && (
            <Choices
              label="Select ward"
              options={(wards.data ?? []).map(({ id, name, availableBeds }) => ({
                value: id,
                label: `${name} (${availableBeds ?? 0} free)`,
              }))}
              value={wardId}
              onChange={chooseAndRecount}
            />
          )}
          {freeBeds.length > 0 && (
            <Choices
              label="Available bed (optional)"
              options={freeBeds.map(({ id, number, bedNumber }) => ({
                value: id,
                label: `Bed ${bedNumber ?? number ?? id}`,
              }))}
              value={bedId ?? null}
              clearable
              onChange={chooseBed}
            />
          )}
        </>
      }
      fields={[
        {
          name: 'diagnosis',
          label: 'Primary admitting diagnosis / clinical indication',
          placeholder: 'e.g. Malaria in pregnancy, Observation post-op, Severe dehydration',
          multiline: true,
        },
      ]}
      check={({ diagnosis }) =>
        facilityId && patient
          ? !diagnosis.trim() && 'Enter the primary admitting diagnosis'
          : 'Search and select a registered patient first'
      }
      submit="Confirm Admission"
      send={admit}
      ok={`${patient?.name || 'Patient'} admitted`}
      fail="Could not admit patient"
      // Without an answer the chosen bed may be taken by this very admission: sent again, it is the same one.
      otherwise={(failure) => isRefusal(failure) && beds.reload()}
      refresh={onAdmitted}
    />
  );
}
