import { adoptAllText } from './briefNote';
import { eachMedicineOnce } from './clinicalText';
import { extractBrief } from './intakeBrief';

test.each<[string, unknown, object]>([
  ['no answer', 'text', { hasContent: false, plan: null, allergies: [] }],
  [
    'a running intake',
    { livePartialBrief: { data: { reason: 'Cough' } } },
    { isLivePartial: true, chiefComplaint: 'Cough' },
  ],
  [
    'a brief that carries data',
    { chiefComplaint: 'Cough', data: { chiefComplaint: 'Other' } },
    { chiefComplaint: 'Cough' },
  ],
  [
    'triage and consent alone',
    { triageCategory: 'urgent', consentForCare: {} },
    { hasContent: false, consented: true },
  ],
  ['a refused consent', { consentForCare: false }, { consented: undefined }],
  [
    'allergies from three places',
    {
      allergyList: ['Sulfa'],
      brief: { allergies: ['sulfa ', { name: 'Latex' }], baselineMedicalProfile: { drugAllergies: 'None' } },
    },
    { allergies: ['Sulfa', 'Latex'] },
  ],
  [
    "vitals, this visit's before the intake's",
    { visitVitals: { temperature: 39, enteredBy: 'care_team' }, brief: { vitals: { temp: 37, hr: 88 } } },
    {
      vitals: [
        { label: 'Temp', value: '39' },
        { label: 'HR', value: '88' },
      ],
      vitalsEnteredBy: 'care_team',
    },
  ],
  [
    'red flags, without the words that there are none',
    { redFlags: ['No red flags reported', 'Not taking food', 'None', 'No red flag symptoms'] },
    { redFlags: ['Not taking food'] },
  ],
  [
    "an empty history, which hides the profile's",
    {
      pastMedicalHistory: [],
      baselineMedicalProfile: { pmh: ['Asthma'] },
      ros: [
        { system: 'Chest', findings: 'none', status: 'clear' },
        { system: 'Skin', status: 'not_assessed' },
      ],
    },
    { history: [{ label: 'Review of systems', value: 'Chest: clear' }] },
  ],
])('reads %s', (_, answer, brief) => expect(extractBrief(answer)).toMatchObject(brief));

test('the adopted note has the sections that hold something, and names each gap once', () => {
  const brief = extractBrief({
    demographics: { age: 31, sex: 'female' },
    chiefComplaint: 'Fever',
    historyGaps: [{ domain: 'pastMedicalHistory', label: '', status: 'declined' }, { status: 'declined' }],
    missingDomains: ['past_medical_history', 'familyPlanning_status'],
    differentials: [{ condition: 'Malaria', probability: 'high', rationale: 'Evening fever' }, 'Typhoid'],
    suggestedPlan: { investigations: ['RDT', 'FBC'] },
    vitals: { bp: '80/40', hr: 130 },
  });
  expect(adoptAllText(brief)).toBe(`SUBJECTIVE
Patient Context: Age: 31 · Sex: female
Chief Complaint: Fever
Unassessed / Missing History Domains: Past Medical History (Declined), Family Planning Status

OBJECTIVE
Vitals: BP: 80/40, HR: 130

ASSESSMENT
1. Malaria (high) — Evening fever
2. Typhoid

PLAN
Investigations: RDT; FBC`);
});

test.each([
  [['Metformin 500 mg twice daily', 'Metformin 500 mg', 'metformin'], ['Metformin 500 mg twice daily']],
  [['Metformin', 'Metformin 500mg', 'Metformin 500 mg'], ['Metformin 500mg']],
  [['Paracetamol', 'Paracetamol 1-2 tablets Every 4-6 hours'], ['Paracetamol 1-2 tablets Every 4-6 hours']],
])('%j is one medicine', (medicines, once) => expect(eachMedicineOnce(medicines)).toEqual(once));

test.each([
  [['Warfarin 1 mg', 'Warfarin 10 mg']],
  [['Warfarin 1', 'Warfarin 1.5 mg']],
  [['Metformin 500 mg once daily', 'Metformin 500 mg twice daily']],
  [['Amoxicillin', 'Amoxicillin clavulanate 625 mg']],
  [['Paracetamol', 'Paracetamol 500 mg with codeine 30 mg']],
  [['Vitamin B', 'Vitamin B12']],
  [['Vitamin B', 'Vitamin B 12']],
])('%j are two', (medicines) => expect(eachMedicineOnce(medicines)).toEqual(medicines));
