import { fieldsOf, isRecord } from '@/core/base/readers';
import { labelOf } from '../words';

/** Where the patient is when seen. */
export type CareSettingChip = 'home' | 'ppmv' | 'pharmacy' | 'clinic';

export const CARE_SETTING_CHIPS: readonly { id: CareSettingChip; label: string; shortLabel: string }[] = [
  { id: 'home', label: 'At Home (Telehealth)', shortLabel: 'At Home' },
  { id: 'ppmv', label: 'At Patent Medicine Store (PPMV)', shortLabel: 'PPMV Store' },
  { id: 'pharmacy', label: 'At Partner Pharmacy', shortLabel: 'Pharmacy' },
  { id: 'clinic', label: 'At Clinic / Hospital', shortLabel: 'Clinic / Hospital' },
];

type Patterns = [RegExp, CareSettingChip][];

// The first that fits decides: a hospital pharmacy is a pharmacy.
const FACILITY_WORDS: Patterns = [
  [/^ppmv(_|$)|patent/, 'ppmv'],
  [/pharmacy/, 'pharmacy'],
  [/clinic|hospital|^(care_home|private_practice)$/, 'clinic'],
  [/^(home|remote)$/, 'home'],
];

const FACILITY_IDS: Patterns = [
  [/ppmv/, 'ppmv'],
  [/pharm/, 'pharmacy'],
  [/clinic|hosp|care_home/, 'clinic'],
];

function match(patterns: Patterns, value: unknown): CareSettingChip | null {
  if (typeof value !== 'string') return null;
  const word = value.trim().toLowerCase();
  return patterns.find(([pattern]) => pattern.test(word))?.[1] ?? null;
}

export const normalizeCareSettingChip = (value: unknown): CareSettingChip | null => match(FACILITY_WORDS, value);

/** The setting told by the first record that places the patient in a facility; "home" when none does. */
export function resolveInitialCareSetting(...contexts: unknown[]): CareSettingChip {
  for (const context of contexts.filter(isRecord)) {
    const location = fieldsOf(context.locationContext);
    const words = [
      ...[context.careSettingType, location.careSettingType, context.originFacilityType, context.facilityType],
      ...[context.type, context.licenceClass, location.facilityType],
    ];
    const ids = [
      ...[context.originFacilityId, context.sourceFacilityId, context.careStationFacilityId],
      ...[location.facilityId, context.facilityId],
    ];
    const chips = [...words.map(normalizeCareSettingChip), ...ids.map((id) => match(FACILITY_IDS, id))];
    const facility = chips.find((chip) => chip && chip !== 'home');
    if (facility) return facility;
    if (context.inFacility === true || location.kind === 'in_facility') return 'clinic';
  }
  return 'home';
}

const LABELS = {
  ppmv: 'PPMV Store',
  pharmacy: 'Partner Pharmacy',
  clinic: 'Clinic',
  hospital: 'Hospital',
  home: 'Home Telehealth',
};

export function formatCareSettingLabel(value: unknown): string {
  const text = String(value || '');
  const word = text.trim().toLowerCase();
  return word ? labelOf(LABELS, word, text) : LABELS.home;
}

/** Whether the patient may not see yet which medicines were prescribed: until they are unlocked, or handed over and paid. */
export function isRxBlindedForPatient(prescription: unknown): boolean {
  const rx = fieldsOf(prescription);
  if (rx.isBlinded === true) return true;
  if (typeof rx.medicationsUnlocked === 'boolean') return !rx.medicationsUnlocked;
  const isHandedOver = rx.status === 'dispensed' || rx.workflowStatus === 'delivered' || Boolean(rx.dispensedAt);
  const isPaid = rx.paid === true || rx.paymentStatus === 'paid' || rx.paymentStatus === 'settled';
  return !(isHandedOver && isPaid);
}
