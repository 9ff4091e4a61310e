import { PLATFORM_FACILITY, readPractitionerIdentity } from '@/core/session/practitioner';

import { formatHatAppointmentSummary, resolveHatSwitcherState } from './hats';

const readHats = (...roles: object[]) =>
  readPractitionerIdentity({ roles: roles.map((role, index) => ({ practitionerRoleId: `pr${index + 1}`, ...role })) });

test.each<[hat: object, label: string]>([
  [{ role: 'lab_technician', facilityId: 'f', facilityName: ' Clearwater ' }, 'Lab Technician · Clearwater'],
  [{ role: 'nurse' }, 'Nurse'],
  [{}, 'Staff'],
  [{ role: 'admin', facilityId: PLATFORM_FACILITY }, 'Platform Admin · Quenmara Platform'],
  [
    { role: 'admin', facilityId: PLATFORM_FACILITY, title: 'Acting CHIEF Medical Officer' },
    'Chief Medical Officer · Quenmara Platform',
  ],
  [{ role: 'doctor', facilityId: 'quenmara-central' }, 'Central Doctor · Quenmara Central'],
  [{ role: 'doctor', facilityCategory: 'quenmara_central', facilityId: 'x' }, 'Central Doctor · x'],
  [{ role: 'platform_pharmacist' }, 'Platform Pharmacist · Quenmara Platform'],
])('%j is called %s', (hat, label) => {
  expect(readHats(hat).roles.map((role) => formatHatAppointmentSummary(role).fullLabel)).toEqual([label]);
});

const NURSE = { role: 'nurse', status: 'active', facilityId: 'fac-1', facilityName: 'Hope' };
const PHARMACIST = { role: 'pharmacist', status: 'active', facilityId: 'fac-2' };
const ENDED = { role: 'doctor', status: 'ended', facilityId: 'fac-1' };
const HEAD = { role: 'super_admin', status: 'active', facilityId: PLATFORM_FACILITY };

test.each<[why: string, user: object, hats: object[], current: string | undefined, others: string[]]>([
  ['the selected one', { role: 'nurse', selectedPractitionerRoleId: 'pr2' }, [NURSE, PHARMACIST], 'pr2', ['pr1']],
  ['an ended one is never offered', { role: 'nurse', facilityId: 'fac-1' }, [NURSE, ENDED], 'pr1', []],
  [
    'the one at the facility before others of the role',
    { role: 'nurse', facilityId: 'fac-1', selectedPractitionerRoleId: 'gone' },
    [{ ...NURSE, facilityId: 'fac-9' }, NURSE],
    'pr2',
    ['pr1'],
  ],
  ['the platform one of its medical head', { role: 'cmo' }, [NURSE, HEAD], 'pr2', ['pr1']],
  ['none of the role', { role: 'midwife', facilityId: 'fac-1' }, [NURSE, PHARMACIST], undefined, ['pr1', 'pr2']],
])('the hat that is on: %s', (_, user, hats, current, others) => {
  const state = resolveHatSwitcherState({ user, practitionerData: readHats(...hats) });
  expect(state.currentAppointment?.practitionerRoleId).toBe(current);
  expect(state.alternateRoles.map(({ practitionerRoleId }) => practitionerRoleId)).toEqual(others);
});

test('without a record the account tells what is worn, and where', () => {
  const labels = (user: object, more = {}) => {
    const { activeHatLabel, activeFacilityLabel } = resolveHatSwitcherState({ user, ...more });
    return [activeHatLabel, activeFacilityLabel];
  };
  expect(labels({ role: 'nurse', facilityId: 'fac-1' })).toEqual(['Nurse', 'fac-1']);
  expect(labels({ role: 'nurse', facility: 'Hope' })).toEqual(['Nurse', 'Hope']);
  expect(labels({ role: 'doctor' }, { hasPractice: true })).toEqual(['Doctor', 'Independent Practice']);
  expect(labels({ role: 'customer_service' }, { shellRole: 'central_care_desk' })).toEqual([
    'Customer Service',
    'Quenmara Central',
  ]);
});
