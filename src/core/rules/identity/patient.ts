import { fieldsOf, present, text } from '@/core/base/readers';
import { firstStr, labelOf } from '../words';
import { toDate } from '../time';

const YEAR = 365.25 * 86_400_000;

/** The age that a patient's or a queue's record states, else the whole years since the date of birth. */
export function patientAge(record: unknown): string | undefined {
  const fields = fieldsOf(record);
  const patient = fieldsOf(fields.patient);
  const age = present(fields.age, fields.patientAge, patient.age);
  const stated = Array.isArray(age) ? undefined : firstStr(age);
  if (stated) return stated;

  const birth = toDate(text(present(fields.dateOfBirth, patient.dateOfBirth)));
  const years = birth ? Math.floor((Date.now() - birth.getTime()) / YEAR) : 0;
  return years >= 1 && years < 150 ? String(years) : undefined;
}

const SEXES = { M: 'Male', MALE: 'Male', F: 'Female', FEMALE: 'Female' };

export function patientGender(record: unknown): string | undefined {
  const fields = fieldsOf(record);
  const gender = text(present(fields.gender, fieldsOf(fields.patient).gender))?.trim();
  return gender && labelOf(SEXES, gender.toUpperCase(), gender);
}
