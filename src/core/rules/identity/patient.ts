import { fieldsOf, present, text } from '@/core/base/readers';
import { firstStr, labelOf } from '../words';
import { toCalendarDate } from '../days';

/** The age that a patient's or a queue's record states, else the whole years since the date of birth: 0 for an infant. */
export function patientAge(record: unknown): string | undefined {
  const fields = fieldsOf(record);
  const patient = fieldsOf(fields.patient);
  const age = present(fields.age, fields.patientAge, patient.age);
  const stated = Array.isArray(age) ? undefined : firstStr(age);
  if (stated) return stated;

  const birth = toCalendarDate(text(present(fields.dateOfBirth, patient.dateOfBirth)));
  const years = birth ? birthdaysSince(birth) : -1;
  return years >= 0 && years < 150 ? String(years) : undefined;
}

function birthdaysSince(birth: Date, today = new Date()): number {
  const isStillToCome = (today.getMonth() - birth.getMonth() || today.getDate() - birth.getDate()) < 0;
  return today.getFullYear() - birth.getFullYear() - (isStillToCome ? 1 : 0);
}

const SEXES = { M: 'Male', MALE: 'Male', F: 'Female', FEMALE: 'Female' };

export function patientGender(record: unknown): string | undefined {
  const fields = fieldsOf(record);
  const gender = text(present(fields.gender, fieldsOf(fields.patient).gender))?.trim();
  return gender && labelOf(SEXES, gender.toUpperCase(), gender);
}
