import { type HospitalPatientMatch, PatientPicker } from '@/components/shared/PatientPicker';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/fields/Field';
import { Input } from '@/ui/fields/Input';
import { compact } from '@/ui/sending/useFields';
import { Stack } from '@/ui/Stack';

/** Whom a request is about: a registered patient, or, without an id, somebody known by name and phone. */
export interface NamedPatient extends HospitalPatientMatch {
  /** Else it came with the picked patient, and is theirs alone. */
  isPhoneTyped?: boolean;
}

export interface KnownPatient {
  patientId?: string;
  patientName?: string;
  patientPhone?: string | null;
}

export const namedPatient = ({ patientId, patientName, patientPhone }: KnownPatient): NamedPatient => ({
  id: patientId ?? '',
  name: patientName ?? '',
  phone: patientPhone ?? '',
});

export const patientFault = ({ id, name, phone }: NamedPatient) =>
  !id && !(name.trim() && phone.trim()) && 'Select a patient or enter patient name and phone';

export const patientFields = ({ id, name, phone }: NamedPatient) =>
  compact({ patientId: id, patientName: name, patientPhone: phone });

interface PatientEntryProps {
  patient: NamedPatient;
  onChange: (patient: NamedPatient) => void;
  /** The screen behind has named the patient: nobody else can be chosen. */
  isKnown: boolean;
  search: { facilityId: string | undefined; label: string; placeholder: string } | false;
  /** The labels of the two fields for somebody who isn't registered. */
  unregistered: { name: string; phone: string } | false;
}

export function PatientEntry({ patient, onChange, isKnown, search, unregistered }: PatientEntryProps) {
  const ownPhone = patient.id && !patient.isPhoneTyped ? '' : patient.phone;
  if (isKnown) {
    return (
      <Card elevation="none">
        <Field label="Patient" value={patient.name || patient.id} />
      </Card>
    );
  }
  return (
    <Stack>
      {search && (
        <PatientPicker
          {...search}
          chosen={patient.id ? patient : null}
          onChoose={(hit) => onChange(hit ?? namedPatient({}))}
        />
      )}
      {unregistered && (
        <>
          <Input
            label={unregistered.name}
            placeholder="e.g. Amina Bello"
            autoCapitalize="words"
            value={patient.name}
            onChangeText={(name) => onChange({ ...patient, id: '', name, phone: ownPhone })}
          />
          <Input
            label={unregistered.phone}
            placeholder="+2348012345678"
            keyboardType="phone-pad"
            value={patient.phone}
            onChangeText={(phone) => onChange({ ...patient, phone, isPhoneTyped: true })}
          />
        </>
      )}
    </Stack>
  );
}
