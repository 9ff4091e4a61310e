import { buildStructuredHandoffSummary } from './handoffSummary';

it('says what there is of a history, in order', () => {
  const summary = buildStructuredHandoffSummary({
    chiefComplaint: ' cough ',
    symptomDuration: 'Not specified',
    severity: 'moderate',
    allergies: ['Penicillin', ' '],
    vitals: { bp: '120/80', spo2: 97 },
    pointOfCareTests: [{ type: 'blood_glucose', value: 5.4, unit: 'mmol/L' }, { type: 'hiv' }],
  });
  expect(summary).toBe(
    'Chief complaint: cough. Severity: moderate. Allergies: Penicillin. Vitals: BP 120/80, SpO2 97%. POCT: blood_glucose: 5.4 mmol/L; hiv',
  );
});
