/** The documents whose sighting clears a patient for controlled medicines. */
export const ID_TYPES = [
  { value: 'nin', label: 'NIN' },
  { value: 'drivers_license', label: "Driver's" },
  { value: 'voters_card', label: "Voter's" },
  { value: 'passport', label: 'Passport' },
  { value: 'national_id', label: 'Nat ID' },
] as const;

/**
 * Compared exactly, letter case included.
 */
const CONFIRMING_ROLES = [
  'pharmacist',
  'pharmacy_admin',
  'doctor',
  'nurse',
  'hospital_admin',
  'clinic_admin',
  'admin',
  'super_admin',
];

/**
 * An absent role becomes an empty string, which is not listed, so the answer is false.
 */
export const mayConfirmPhysicalId = (role = ''): boolean => CONFIRMING_ROLES.includes(role);
