import { fieldsOf, text } from '@/core/base/readers';
import { labelOf } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';

export const RAPID_TESTS = [
  { key: 'malaria_rdt', name: 'Malaria RDT (Pf/Pv Antigen)', isOnSite: true },
  { key: 'blood_glucose', name: 'Blood Glucose (RBS / FBS)', isOnSite: true },
  { key: 'urinalysis', name: 'Urinalysis (10-Parameter Strip)', isOnSite: true },
  { key: 'pregnancy_test', name: 'Pregnancy Test (Urine hCG)', isOnSite: true },
  { key: 'pcv', name: 'PCV / Packed Cell Volume (Hematocrit)', isOnSite: false },
  { key: 'widal', name: 'Widal Slide Agglutination (Typhoid)', isOnSite: false },
  { key: 'hiv_rdt', name: 'HIV 1/2 Rapid Test (Determine/Stat-Pak)', isOnSite: false },
  { key: 'hepatitis_b', name: 'Hepatitis B Surface Antigen (HBsAg)', isOnSite: false },
  { key: 'covid_rdt', name: 'COVID-19 Ag Rapid Test', isOnSite: true },
];

const TIERS = {
  tier_1: 'PCN Tier 1 · OTC & Vitals Station',
  tier_2: 'PCN Tier 2 · CHEW/Nurse POCT Station',
  tier_3: 'PCN Tier 3 · Pharmacy Tech POCT',
  ward_phc: 'Ward PHC · Community Outpost',
  full_pharmacy: 'Community Pharmacy Diagnostic Bench',
};

export type DiagnosticCapabilities = ReturnType<typeof readCapabilities>;

/** What the station that will run the tests is licensed for; where it doesn't say, what stations usually are. */
export function readCapabilities(answer: unknown) {
  const station = fieldsOf(answer);
  const { allowedPoctKeys: allowed } = station;
  const marks: [label: string | false, tone: StatusTone][] = [
    [station.bleVitals === true ? '⚡ BLE Verified' : 'Manual Station', 'success'],
    [station.poctSharpsVerified === true && '✓ Sharps Certified', 'success'],
    [station.mrdtIccmCertified === true && '✓ mRDT / iCCM Certified', 'success'],
    [station.hivCounsellingTrained === true && '✓ HIV Counselling Trained', 'neutral'],
    [station.hasLabBench === true && '✓ Lab Bench Verified', 'success'],
  ];
  return {
    tier: labelOf(TIERS, text(station.tierCategory, station.facilityType), 'Accredited Care Station'),
    marks,
    tests: RAPID_TESTS.map((test) =>
      Array.isArray(allowed) ? { ...test, isOnSite: allowed.includes(test.key) } : test,
    ),
  };
}
