import { extractBrief } from '@/components/queue/brief/intakeBrief';

import { readConsultation } from '../workspace/consultation';
import { buildNurseHx, EMPTY_HX, nurseHxProblem, type NurseHxValues } from './nurseHx';
import { filledIn, overRecorded, recordedNurseHx } from './recordedNurseHx';

const sent = (...given: Parameters<typeof buildNurseHx>) => JSON.parse(JSON.stringify(buildNurseHx(...given)));

test('a history sends what was typed, as lists where it is one, and nothing of the rest', () => {
  const values: NurseHxValues = {
    ...EMPTY_HX,
    hxComplaint: ' Fever ',
    hxDuration: '3 days',
    hxSeverity: 'severe',
    hxAllergies: 'Penicillin, , Sulfa  ',
    hxPmh: ' , ',
    hxRedFlagsNegative: true,
    hxAnythingElse: 'Travels on Friday',
    hxNothingElseConfirmed: true,
    hxNotes: 'Looks tired',
  };
  expect(sent(values)).toEqual({
    chiefComplaint: 'Fever',
    presentingComplaint: 'Fever',
    historyOfPresentIllness: 'Duration: 3 days. Severity: severe. Looks tired',
    symptomDuration: '3 days',
    severity: 'severe',
    notes: 'Looks tired',
    staffObservations: 'Looks tired',
    allergies: ['Penicillin', 'Sulfa'],
    pastMedicalHistory: [],
    redFlags: ['No red flags reported'],
    anythingElseForDoctor: 'Travels on Friday',
  });
});

test("the care station's history has the note first, its own observations and fallbacks", () => {
  const options = { complaint: 'Cough', duration: 'Not specified', noteFirst: true, staffObservations: '' };
  expect(sent({ ...EMPTY_HX, hxNotes: 'Worse at night' }, { ...options, pointOfCareTests: [] })).toEqual({
    chiefComplaint: 'Cough',
    presentingComplaint: 'Cough',
    historyOfPresentIllness: 'Worse at night. Severity: moderate',
    symptomDuration: 'Not specified',
    severity: 'moderate',
    notes: 'Worse at night',
  });
});

const recordOf = (brief: object) => recordedNurseHx(readConsultation({}), extractBrief(brief), {});

test.each([
  { hpi: 'Crushing pain since noon, worse on the stairs.' },
  { hpiNarrative: ' Crushing pain since noon, worse on the stairs' },
])(
  "the patient's own story stays first, and what nurses put beside it stands there once, as it is by now (%j)",
  (told) => {
    let brief: object = told;
    const save = (typed: Partial<NurseHxValues>, noteFirst = false) => {
      const body = sent(overRecorded(typed, recordOf(brief), EMPTY_HX), { noteFirst });
      brief = { ...brief, ...body, hpi: body.historyOfPresentIllness, nurseNotes: body.notes };
      return body.historyOfPresentIllness;
    };
    const STORY = 'Crushing pain since noon, worse on the stairs';
    expect(save({ hxAllergies: 'Latex' })).toBe(`${STORY}. Severity: moderate`);
    expect(save({ hxDuration: 'approx. 2.5 hours', hxSeverity: 'severe', hxNotes: 'None' })).toBe(
      `${STORY}. Duration: approx. 2.5 hours. Severity: severe. None`,
    );
    expect(save({ hxDuration: '3 hours', hxNotes: 'Pale.' })).toBe(
      `${STORY}. Duration: 3 hours. Severity: severe. Pale.`,
    );
    expect(save({ hxNotes: 'Sweating' }, true)).toBe(`${STORY}. Pale.; Sweating. Duration: 3 hours. Severity: severe`);
    expect(save({})).toBe(`${STORY}. Duration: 3 hours. Severity: severe. Pale.; Sweating`);
  },
);

test.each([
  // The AI's account stays beside the nurse's.
  [
    { hpiNarrative: 'Fell', historyOfPresentIllness: 'Fell. Duration: 2 days. Severity: severe' },
    {},
    'Fell. Duration: 2 days. Severity: severe',
  ],
  [
    { hpi: 'Pain. Duration: 2 hours, after lunch' },
    { hxDuration: '3 hours' },
    'Pain. Duration: 2 hours, after lunch. Duration: 3 hours. Severity: moderate',
  ],
  [{ hpi: 'Pale. Severity: mild. Pale', nurseNotes: 'Pale' }, { hxNotes: 'Weak' }, 'Pale. Severity: mild. Pale; Weak'],
])('of %j, with %j typed, the doctor reads "%s"', (brief, typed, illness) => {
  expect(sent(overRecorded(typed, recordOf(brief), EMPTY_HX)).historyOfPresentIllness).toBe(illness);
});

test.each<[Partial<NurseHxValues>, RegExp | undefined]>([
  [{ hxComplaint: ' ', hxRedFlagsNegative: true, hxNothingElseConfirmed: true }, /presenting complaint/],
  [{ hxComplaint: 'Fever', hxNothingElseConfirmed: true }, /red flags screened/],
  [{ hxComplaint: 'Fever', hxMissingDomains: ['redFlagsScreened'] }, /Anything else for doctor/],
  [{ hxComplaint: 'Fever', hxRedFlags: 'Stiff neck', hxMissingDomains: ['anythingElseForDoctor'] }, undefined],
])('%j is refused with %s', (values, problem) => {
  expect(nurseHxProblem({ ...EMPTY_HX, ...values })).toEqual(problem && expect.stringMatching(problem));
});

test("a history is put over what is recorded by now: a colleague's additions and corrections stay", () => {
  const recorded: NurseHxValues = {
    ...EMPTY_HX,
    hxSeverity: 'severe',
    hxAssociatedSymptoms: 'None',
    hxRedFlags: 'Coughing blood',
    hxMedications: 'Warfarin 5 mg, Insulin',
    hxSocialHistory: 'Smokes 20 a day',
  };
  const taken = {
    hxAssociatedSymptoms: 'Chest pain',
    hxRedFlags: 'Not taking food',
    hxMedications: 'Aspirin',
    hxSocialHistory: 'Lives alone',
  };
  expect(overRecorded(filledIn({ ...EMPTY_HX, ...taken }, EMPTY_HX), recorded, EMPTY_HX)).toEqual({
    ...recorded,
    hxAssociatedSymptoms: 'Chest pain',
    hxRedFlags: 'Coughing blood, Not taking food',
    hxMedications: 'Warfarin 5 mg, Insulin, Aspirin',
    hxSocialHistory: 'Smokes 20 a day; Lives alone',
  });
  const shown = { ...recorded, hxMedications: 'Warfarin 3 mg, Insulin' };
  const typed = { hxMedications: 'Warfarin 3 mg, Aspirin', hxRedFlags: '' };
  expect(overRecorded(typed, recorded, shown)).toEqual({
    ...recorded,
    hxMedications: 'Warfarin 5 mg, Aspirin',
    hxRedFlags: '',
  });
});
