import { screen } from '@testing-library/react-native';

import { pass, type, valueOf } from '../../../../dev/test/app';
import { bodiesOf, redraw, showSheet, tap } from '../../../../dev/test/sheet';
import { DoctorStructuredHistorySheet } from './DoctorStructuredHistorySheet';

const HISTORY = 'POST /consultations/con-6/history';

const sheet = (patientSummary?: object, briefAllergies: string[] = [], briefMedications: string[] = []) => (
  <DoctorStructuredHistorySheet
    visible
    consultationId="con-6"
    patientSummary={patientSummary}
    briefAllergies={briefAllergies}
    briefMedications={briefMedications}
    onClose={jest.fn()}
    onSaved={jest.fn()}
    refresh={jest.fn()}
  />
);

const SUMMARY = 'GET /consultations/:id/patient-summary';

test("this doctor's changes are put over what a colleague has recorded meanwhile, whichever source holds it", async () => {
  const summary = {
    allergies: ['Sulfa', 'Aspirin'],
    structuredHistory: { allergies: ['Sulfa'], notes: 'Lives alone' },
  };
  const server = await showSheet(sheet(summary, ['Latex']));
  expect(valueOf('Allergies (comma-separated)')).toBe('Sulfa, Aspirin, Latex');
  server.answer(SUMMARY, { ...summary, allergies: ['Sulfa', 'Aspirin', 'Penicillin'] });
  type('Allergies (comma-separated)', 'Sulfa, Latex, Iodine');
  await tap('Save Structured History');
  expect(bodiesOf(server, HISTORY)).toEqual([{ allergies: ['Sulfa', 'Penicillin', 'Latex', 'Iodine'] }]);
});

test('a medicine that the intake names without its dose is not recorded a second time, and goes when it is taken out', async () => {
  const [metformin, aspirin] = [{ name: 'Metformin', dosage: '500 mg', frequency: 'Twice daily' }, 'Aspirin'];
  const summary = { currentMedications: [metformin, aspirin] };
  const server = await showSheet(sheet(summary, [], ['Metformin 500 mg', 'Aspirin 75 mg daily']));
  server.answer(SUMMARY, summary);
  expect(valueOf('Current Medications')).toBe('Metformin 500 mg Twice daily, Aspirin 75 mg daily');
  type('Current Medications', 'Metformin 500 mg Twice daily');
  await tap('Save Structured History');
  expect(bodiesOf(server, HISTORY)).toEqual([{ currentMedications: ['Metformin 500 mg Twice daily'] }]);
});

test('a history that arrived without an answer stands over no later correction', async () => {
  const server = await showSheet(sheet({ allergies: ['Sulfa'] }));
  type('Allergies (comma-separated)', 'Latex, Sulfa');
  server.lose(HISTORY);
  await tap('Save Structured History');
  await pass(40);
  await redraw(sheet({ allergies: ['Sulfa', 'Latex'] }));
  await redraw(sheet({ allergies: ['Sulfa'] }));
  expect(valueOf('Allergies (comma-separated)')).toBe('Sulfa');
});

test('what is typed while the record is not on show is added to what it holds', async () => {
  const server = await showSheet(sheet());
  screen.getByText(/is not loaded/);
  server.answer(SUMMARY, {
    structuredHistory: { pastSurgical: [{ name: 'Hernia, left' }], socialHistory: 'Smokes 20 a day' },
  });
  type('Past Surgical History', 'Appendectomy');
  type('Social History', 'Lives alone');
  await tap('Save Structured History');
  expect(bodiesOf(server, HISTORY)).toEqual([
    { pastSurgical: ['Hernia, left', 'Appendectomy'], socialHistory: 'Smokes 20 a day; Lives alone' },
  ]);
});
