import { formatFacilityLabel } from './facilityLabel';

test.each<[name: string | undefined, id: string | undefined, label: string]>([
  ['Lagos Island Clinic', 'fac-1', 'Lagos Island Clinic'],
  ['Ward_A', undefined, 'Ward_A'],
  ['quenmara-central', undefined, 'Quenmara Central'],
  ['sbx__quenmara_laboratory', undefined, 'Quenmara Diagnostics Lab'],
  ['city_general_hospital', undefined, 'City General Hospital'],
  ['  ', 'QUENMARA_PLATFORM', 'Quenmara Platform'],
  [undefined, 'sbx__lagos-clinic_2', 'Lagos Clinic 2'],
  ['', undefined, '—'],
])('the facility %j (%j) is called %j', (name, id, label) => {
  expect(formatFacilityLabel(name, id)).toBe(label);
});
