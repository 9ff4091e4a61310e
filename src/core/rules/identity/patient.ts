import { fieldsOf, present, text } from '@/core/base/readers';
import { firstStr, labelOf, plural } from '../words';
import { toCalendarDate } from '../days';

/** The age that a patient's or a queue's record states, else the whole years since the date of birth: 0 for an infant. */
export function patientAge(record: unknown): string | undefined {
  const fields = fieldsOf(record);
  const patient = fieldsOf(fields.patient);
  const age = present(fields.age, fields.patientAge, patient.age);
  const stated = Array.isArray(age) ? undefined : firstStr(age);
  if (stated) return stated;

  const birth = birthOf(record);
  const years = birth ? birthdaysSince(birth) : -1;
  return years >= 0 && years < 150 ? String(years) : undefined;
}

/** The same for the eye: months count below two years, where a dose goes by them. "34y", but "8 months". */
export function ageInWords(record: unknown, unit = 'y'): string | undefined {
  const birth = birthOf(record);
  const years = birth ? birthdaysSince(birth) : -1;
  if (birth && (years === 0 || years === 1)) return plural(monthsSince(birth), 'month');
  const age = patientAge(record);
  return age && /^\d+$/.test(age) ? `${age}${unit}` : age;
}

function birthOf(record: unknown): Date | null {
  const { dateOfBirth, patient } = fieldsOf(record);
  return toCalendarDate(text(present(dateOfBirth, fieldsOf(patient).dateOfBirth)));
}

function monthsSince(birth: Date, today = new Date()): number {
  const months = (today.getFullYear() - birth.getFullYear()) * 12 + today.getMonth() - birth.getMonth();
  return months - Number(today.getDate() < birth.getDate());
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
