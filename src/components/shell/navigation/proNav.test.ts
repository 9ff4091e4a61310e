/*
 * Checks the menu by its results: sections are picked by role and context, entries are gated and
 * deduplicated, and folding, highlighting and search then work on what is left. The table pins
 * heading, order, fold and entry count for the roles it lists, so a changed gate or a moved entry
 * shows up as a different number.
 */
import { filterProNavSections, getProNav, isProNavItemActive, isProNavSectionCollapsed } from './proNav';
import type { ProNavContext, ProNavSection } from './proNavSections';

/**
 * The facility id keeps the facility sections in, and eligibility puts Learning forward whatever
 * the role, so the table also shows whose gate removes it.
 */
const AT_WORK: ProNavContext = { facilityId: 'fac-1', trainingEligible: true };

/** "Care tools 4 +Work 3": a plus is a folded section. */
const shape = (sections: ProNavSection[]) =>
  sections.map(({ heading, items, defaultCollapsed }) => `${defaultCollapsed ? '+' : ''}${heading} ${items.length}`);

const labels = (sections: ProNavSection[], wanted: string) =>
  sections.find(({ heading }) => heading === wanted)?.items.map(({ label }) => label);

// A count is what survives gates and duplicates. The pharmacist's Facility list has six entries:
// four are gated and stock count already stands under Pharmacy, so 1 is left. Account has no plus
// where it is the only section, because a menu does not start fully folded.
test.each<[roles: string, sections: string]>([
  ['doctor', 'Care tools 4, +Work 3, +Communications 1, +Practice 5, +Facility 2, +Account 5'],
  ['nurse', 'Care tools 4, +Work 3, +Communications 1, +Facility 2, +Account 5'],
  ['receptionist', 'Care tools 3, +Work 3, +Facility 2, +Account 5'],
  ['medicine_store_attendant', 'Store tools 3, +Learning 1, +Work 2, +Communications 1, +Account 5'],
  ['pharmacist', 'Pharmacy 6, +Work 3, +Facility 1, +Communications 1, +Account 5'],
  ['pharmacy_admin', 'Pharmacy 7, +Learning 1, +Work 3, +Facility 5, +Communications 1, +Account 7'],
  ['platform_pharmacist', 'Central Pharmacy 2, +Work 3, +Account 5'],
  ['lab_technician', 'Laboratory 4, +Work 3, +Account 5'],
  ['lab_admin', 'Laboratory 6, +Work 3, +Facility 6, +Account 7'],
  ['rad_technician', 'Radiology 1, +Work 3, +Account 5'],
  ['rad_admin', 'Radiology 6, +Work 3, +Facility 6, +Account 7'],
  [
    'hospital_admin clinic_admin',
    'Operations 5, +Workforce 2, +Facility money & stock 6, +Communications 1, +Account 7',
  ],
  ['care_home_admin', 'Care home 3, +Workforce 2, +Facility 5, +Account 7'],
  ['caregiver', 'Work 1, +Account 5'],
  ['care_home_nurse', 'Work 1, +Communications 1, +Account 5'],
  ['midwife', 'Care tools 3, +Work 1, +Communications 1, +Account 5'],
  ['anaesthesia_provider theatre_nurse dialysis_nurse', 'Work 1, +Account 5'],
  ['hr_admin', 'People 1, +Account 4'],
  ['accountant', 'Finance 3, +Account 5'],
  ['it_admin', 'Systems 2, +Account 5'],
  ['support customer_service cs_admin', 'Service 2, +Account 5'],
  ['central_admin', 'Central 4, +Workforce 2, +Communications 1, +Account 7'],
  ['central_care_desk', 'Care desk 3, +Account 5'],
  ['admin super_admin', 'Platform ops 8, +Facility tools 5, +Communications 1, +Account 7'],
  ['cmo cto', 'Platform ops 7, +Account 5'],
  ['delivery_agent mortuary_attendant', 'Account 5'],
  ['pharmacy', 'Tools 2, +Account 5'],
])('%s is offered %s', (roles, sections) => {
  for (const role of roles.split(' ')) expect(shape(getProNav(role, AT_WORK)).join(', ')).toBe(sections);
});

// Without a facility id the Facility section goes. The pharmacy admin passes the training gate,
// but without eligibility Learning is not put forward at all.
test('the menu knows the facility, the practice and who is new to training', () => {
  const shown = getProNav('doctor', { hasPractice: true });
  expect(shape(shown).join()).not.toContain('Facility');
  expect(labels(shown, 'Practice')).not.toContain('Practice onboarding');
  expect(shape(getProNav('receptionist', { facilityType: 'Laboratory' }))[0]).toBe('Laboratory Front Desk 4');
  expect(labels(getProNav('pharmacy_admin', { facilityId: 'a' }), 'Learning')).toBeUndefined();
  expect(getProNav('hospital_admin', { facilityId: 'fac-1' })[2]?.items[0]?.href).toBe('/facility/fac-1');
  expect(shape(getProNav(null, AT_WORK))).toEqual(['Tools 2', '+Account 5']);
});

// A path below an entry counts as being there only after a slash, which is why '/messages-archive'
// does not light up '/messages'.
test('where the person is stands out, and its section is open', () => {
  expect(isProNavItemActive('/messages', '/messages/c9')).toBe(true);
  expect(isProNavItemActive('/messages', '/messages-archive')).toBe(false);
  expect(isProNavItemActive('/care-station', '/care-station')).toBe(true);
  expect(isProNavItemActive('/care-station?mode=assisted', '/care-station')).toBe(false);

  // The gate empties the nurse's Learning section, so Work is second. The calls below show the
  // precedence: search text, then the person's own choice, then the current place, then the
  // default.
  const [, work] = getProNav('nurse', AT_WORK);
  if (!work) throw new Error('no section');
  const isFolded = (state: object) => isProNavSectionCollapsed(work, state);
  expect(isFolded({ pathname: '/queue' })).toBe(true);
  expect(isFolded({ pathname: '/shifts' })).toBe(false);
  expect(isFolded({ pathname: '/shifts', overrides: { Work: true } })).toBe(true);
  expect(isFolded({ query: 'x', overrides: { Work: true } })).toBe(false);
  expect(isFolded({ query: '  ' })).toBe(true);
});

// 'account' matches the heading Account too, so its seven entries are found although none of their
// labels contains the word.
test('a search finds entries by name and address, and whole sections', () => {
  const sections = getProNav('hospital_admin', AT_WORK);
  const find = (query: string) =>
    filterProNavSections(sections, query).flatMap(({ items }) => items.map((one) => one.label));
  expect(find(' WALLET ')).toEqual(['Facility wallet']);
  expect(find('account')).toEqual([
    'Assist patient accounts',
    'Bank accounts',
    'Notification settings',
    'Multi-factor auth',
    'Staff identity & facilities',
    'Staff permissions',
    'Delegations & approvals',
    'Privacy policy',
    'Terms of service',
  ]);
  // A blank query must hand back the very same array, not an equal copy.
  expect(filterProNavSections(sections, '  ')).toBe(sections);
});
