import type { StepInGrant } from '@/core/api/careStation';
import { careStationApi } from '@/core/api/endpoints/careStations';
import { fieldsOf, text } from '@/core/base/readers';
import { figureOf, rowsOf, wordOf } from '@/core/rules/answers';
import { inWords, labelOf } from '@/core/rules/words';

export const WRONG_PIN = 'That PIN did not work. Try again.';

const STEP_IN_ROLE_LABELS = {
  doctor: 'Doctor',
  nurse: 'Nurse',
  pharmacist: 'Pharmacist',
  lab_technician: 'Lab technician',
  clinic_admin: 'Clinic admin',
  hospital_admin: 'Hospital admin',
  pharmacy_admin: 'Pharmacy admin',
  care_home_admin: 'Care home admin',
  lab_admin: 'Lab admin',
  rad_admin: 'Radiology admin',
  receptionist: 'Front desk',
};

export interface StationStaffMember {
  userId: string;
  name: string;
  role: string;
}

export const roleLabel = (role: string): string => labelOf(STEP_IN_ROLE_LABELS, role, inWords(role));

/** Those of the site who have set a PIN. */
export const loadStationStaff = async (): Promise<StationStaffMember[]> =>
  rowsOf(await careStationApi.staff(), ({ userId, name, role }) => ({
    userId: wordOf(userId),
    name: text(name) ?? 'Staff member',
    role: text(role) ?? '',
  })).filter(({ userId }) => userId);

export async function askToStepIn(member: StationStaffMember, pin: string): Promise<StepInGrant> {
  const answer = fieldsOf(await careStationApi.stepIn(member.userId, pin));
  const accessToken = text(answer.accessToken);
  if (!accessToken) throw new Error(WRONG_PIN);
  const { name, role } = fieldsOf(answer.staff);
  return {
    accessToken,
    expiresIn: figureOf(answer.expiresIn),
    staff: { name: text(name) ?? member.name, role: text(role) ?? member.role },
  };
}
