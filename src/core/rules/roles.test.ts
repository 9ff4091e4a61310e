import { humanizeRole, landingFor, tabsFor, usesCareTeamInbox, usesRpmAlerts, type TabContext } from './roles';

const BOTH = ['outpatient', 'inpatient'];
const PRACTICE = { hasPractice: true, enabledModules: ['independent_practice'] };

test.each<[role: string | null, modes: string[], context: TabContext, tabs: string]>([
  ['doctor', BOTH, {}, 'today rounds queue patients inbox'],
  ['doctor', ['inpatient'], {}, 'rounds patients inbox schedule today'],
  ['doctor', [], { hasPractice: true }, 'practice queue schedule patients today'],
  ['doctor', [], { ...PRACTICE, enabledFeatures: [] }, 'queue schedule patients today'],
  ['receptionist', [], { facilityType: 'Laboratory' }, 'lab walkins patient-verify inbox profile'],
  ['receptionist', BOTH, { facilityType: 'clinic' }, 'walkins queue schedule patient-verify profile'],
  ['hospital_admin', [], {}, 'facility-console board schedule hr inbox'],
  ['hospital_admin', ['inpatient'], {}, 'facility-console ward board hr inbox'],
  ['pharmacy', [], {}, 'prescriptions walkins scan inventory profile'],
  ['radiology_admin', [], {}, 'home profile'],
  [null, [], {}, 'home profile'],
])('%s working %j in %j has the tabs %s', (role, modes, context, tabs) => {
  expect(tabsFor(role, modes, context).join(' ')).toBe(tabs);
  expect(landingFor(role, modes, context)).toBe(tabs.split(' ')[0]);
});

test('header widgets and names by role', () => {
  expect([usesRpmAlerts('receptionist'), usesRpmAlerts('nurse'), usesRpmAlerts('hospital_admin')]).toEqual([
    ...[false, true, true],
  ]);
  expect([usesCareTeamInbox('receptionist'), usesCareTeamInbox('pharmacist')]).toEqual([true, false]);
  expect([humanizeRole('cmo'), humanizeRole('lab_technician'), humanizeRole(''), humanizeRole(null)]).toEqual([
    ...['Chief Medical Officer', 'lab technician', '', 'staff'],
  ]);
});
