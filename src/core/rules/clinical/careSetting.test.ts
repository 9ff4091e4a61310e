import {
  formatCareSettingLabel,
  isRxBlindedForPatient,
  normalizeCareSettingChip,
  resolveInitialCareSetting,
} from './careSetting';

test.each([
  ['PPMV_lagos', 'ppmv'],
  ['A Patent store', 'ppmv'],
  ['hospital pharmacy', 'pharmacy'],
  ['CARE_HOME', 'clinic'],
  [' remote ', 'home'],
  ['ppmvs', null],
  ['', null],
  [7, null],
])('%j is the setting %s', (word, chip) => {
  expect(normalizeCareSettingChip(word)).toBe(chip);
});

test.each([
  [[], 'home'],
  [[{ careSettingType: 'home', facilityType: 'hospital' }], 'clinic'],
  [[{ originFacilityId: 'ng-pharm-7' }], 'pharmacy'],
  [[{ facilityId: 'quenmara-central' }], 'home'],
  [[{ inFacility: true }], 'clinic'],
  [[{ locationContext: { kind: 'in_facility', facilityType: 'ppmv' } }], 'ppmv'],
  [[null, { careSettingType: 'home' }, { facilityType: 'ppmv' }], 'ppmv'],
])('%j starts in %s', (contexts, chip) => {
  expect(resolveInitialCareSetting(...contexts)).toBe(chip);
});

test('a setting without a label of its own is shown as it was sent', () => {
  expect([' PHARMACY ', 'care_home', 'constructor', null, ' '].map(formatCareSettingLabel)).toEqual([
    ...['Partner Pharmacy', 'care_home', 'constructor', 'Home Telehealth', 'Home Telehealth'],
  ]);
});

test.each([
  [undefined, true],
  [{ isBlinded: true, medicationsUnlocked: true }, true],
  [{ medicationsUnlocked: true }, false],
  [{ medicationsUnlocked: false, status: 'dispensed', paid: true }, true],
  [{ status: 'dispensed', paymentStatus: 'settled' }, false],
  [{ status: 'dispensed' }, true],
  [{ workflowStatus: 'delivered', paid: true }, false],
])('%j hides the medicines: %s', (prescription, isBlinded) => {
  expect(isRxBlindedForPatient(prescription)).toBe(isBlinded);
});
