import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { PickOne, type PickOneProps } from '@/ui/fields/PickOne';

/** A registered patient, as a facility's search finds them. Name and phone are empty where the record has none. */
export interface HospitalPatientMatch {
  id: string;
  name: string;
  phone: string;
}

interface PatientPickerProps extends Omit<PickOneProps<HospitalPatientMatch>, 'search' | 'describe'> {
  /** Without one nobody is found. */
  facilityId: string | undefined;
}

/** One of a facility's registered patients, by name, phone or record number. */
export function PatientPicker({ facilityId, max = 4, ...picker }: PatientPickerProps) {
  const search = async (wanted: string) =>
    facilityId ? listOf(await inpatientApi.searchPatients(facilityId, wanted)).flatMap(readMatch) : [];
  return <PickOne {...picker} max={max} search={search} describe={describe} />;
}

const describe = ({ id, name, phone }: HospitalPatientMatch) => ({ title: name || id, subtitle: phone });

/** A hit without an id can't be written about, so it isn't offered. */
function readMatch(hit: unknown): HospitalPatientMatch[] {
  const { userId, id, patientId, name, firstName, lastName, phone } = fieldsOf(hit);
  const ownId = firstStr(userId, id, patientId);
  const joined = `${text(firstName) ?? ''} ${text(lastName) ?? ''}`.trim();
  return ownId ? [{ id: ownId, name: text(name) ?? joined, phone: firstStr(phone) ?? '' }] : [];
}
