/*
 * Pins who may be given a care plan task and which fault is reported for a task. Tasks are
 * normalized before they are validated, so the cases cover the two steps together.
 */
import {
  hospitalCarePlanEligibleAssigneeId,
  normalizeHospitalCarePlanPayload,
  validateHospitalCarePlanPayload,
} from './hospitalCarePlan';

test('only a named doctor or nurse in their own discipline can be given a task', () => {
  // "crossed" is listed twice, first with a doctor under nursing and then correctly. Only the
  // first entry of an id is judged, so the second doesn't rescue it. The pharmacist's empty
  // discipline must not pass as a match for a role that has none.
  const directory = [
    ['nurse', 'Bisi', 'nurse', 'nursing'],
    ['crossed', 'Ada', 'doctor', 'nursing'],
    ['crossed', 'Ada', 'doctor', 'medical'],
    ['pharmacist', 'Kemi', 'pharmacist', ''],
    ['nameless', ' ', 'doctor', 'medical'],
  ].map(([practitionerRoleId = '', displayName = '', role = '', discipline = '']) => ({
    practitionerRoleId,
    displayName,
    role,
    discipline,
  }));
  const asked = ['nurse', ' nurse', 'crossed', 'pharmacist', 'nameless', 'stranger'];
  expect(asked.filter((id) => hospitalCarePlanEligibleAssigneeId(directory, id))).toEqual(['nurse']);
});

// Each row changes a sound task, and null means no fault. With both category and priority wrong,
// only the category is reported, being checked first. An instruction of blanks is trimmed away and
// so counts as missing.
test.each([
  [{}, null],
  [{ scheduledFor: '2026-07-27' }, null],
  [{ scheduledFor: '2026-02-31T10:00Z' }, 'Enter a valid scheduled date and time'],
  [{ scheduledFor: '2026-07-27T25:00Z' }, 'Enter a valid scheduled date and time'],
  [{ scheduledFor: 'bed 4' }, 'Enter a valid scheduled date and time'],
  [{ title: 'x'.repeat(201) }, 'Task title must be 200 characters or fewer'],
  [{ category: 'other', priority: 'other' }, 'Select a supported category'],
  [{ patientVisible: true, patientInstruction: ' ' }, 'Patient instruction is required for a patient-visible task'],
  [{ patientInstruction: 'Rest' }, 'Patient instruction is only allowed for patient-visible tasks'],
])('%#: what is wrong with a task', (typed, fault) => {
  const task = { title: 'Turn', category: 'nursing', scheduledFor: '2026-07-27T14:30:00+01:00', patientVisible: false };
  expect(validateHospitalCarePlanPayload(normalizeHospitalCarePlanPayload({ ...task, ...typed }))).toBe(fault);
});
