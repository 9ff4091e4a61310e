import { Refusal } from '../../../../dev/server/api';
import { type } from '../../../../dev/test/app';
import { bodiesOf, redraw, showSheet, tap } from '../../../../dev/test/sheet';
import { DoctorStructuredHistorySheet } from './DoctorStructuredHistorySheet';

const HISTORY = 'POST /consultations/con-6/history';

const sheet = (patientSummary?: object, briefAllergies: string[] = []) => (
  <DoctorStructuredHistorySheet
    visible
    consultationId="con-6"
    patientSummary={patientSummary}
    ehrAllergies={[]}
    ehrConditions={[]}
    ehrMedications={[]}
    briefAllergies={briefAllergies}
    briefMedications={[]}
    onClose={jest.fn()}
    onSaved={jest.fn()}
    refresh={jest.fn()}
  />
);

test('only what was touched is sent, and what only the brief knew', async () => {
  const server = await showSheet(sheet());
  server.answer(HISTORY, new Refusal(400, 'Too long'));
  type('Family History', 'Father - CAD, Mother - DM');
  await tap('Save Structured History');
  await redraw(
    sheet({ structuredHistory: { pastSurgical: [{ name: 'Hernia, left' }], familyHistory: ['Unknown'] } }, ['Latex']),
  );
  await tap('Save Structured History');

  const familyHistory = ['Father - CAD', 'Mother - DM'];
  expect(bodiesOf(server, HISTORY)).toEqual([{ familyHistory }, { familyHistory, allergies: ['Latex'] }]);
});

test('what is typed while the record is not on show is added to what it holds', async () => {
  const server = await showSheet(sheet());
  server.answer('GET /consultations/:id/patient-summary', { structuredHistory: { allergies: ['Penicillin'] } });
  type('Allergies (comma-separated)', 'Latex, Penicillin');
  await tap('Save Structured History');
  expect(bodiesOf(server, HISTORY)).toEqual([{ allergies: ['Penicillin', 'Latex'] }]);
});
