import { Refusal } from '../../../../dev/server/api';
import { type } from '../../../../dev/test/app';
import { bodiesOf, redraw, showSheet, tap } from '../../../../dev/test/sheet';
import { DoctorStructuredHistorySheet } from './DoctorStructuredHistorySheet';

const sheet = (patientSummary?: object) => (
  <DoctorStructuredHistorySheet
    visible
    consultationId="con-6"
    patientSummary={patientSummary}
    ehrAllergies={[]}
    ehrConditions={[]}
    ehrMedications={[]}
    briefAllergies={[]}
    briefMedications={[]}
    onClose={jest.fn()}
    onSaved={jest.fn()}
  />
);

test('a history that was not seen is not wiped, and one that arrives late replaces nothing typed', async () => {
  const server = await showSheet(sheet());
  server.answer('POST /consultations/:id/history', new Refusal(500, 'Down'));
  type('Family History', 'Father - CAD, Mother - DM');
  await tap('Save Structured History');
  await redraw(
    sheet({ structuredHistory: { allergies: [{ name: 'Nuts, all kinds' }, ''], familyHistory: ['Unknown'] } }),
  );
  await tap('Save Structured History');

  const familyHistory = ['Father - CAD', 'Mother - DM'];
  expect(bodiesOf(server, 'POST /consultations/con-6/history')).toEqual([
    { familyHistory },
    { familyHistory, allergies: ['Nuts, all kinds'], pastMedicalHistory: [], currentMedications: [], pastSurgical: [] },
  ]);
});
