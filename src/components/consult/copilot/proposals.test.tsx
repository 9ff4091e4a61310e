import { pass, press, type, valueOf } from '../../../../dev/test/app';
import { openConsultation } from '../../../../dev/test/consultation';

test('a drug that was taken out of the prescription comes back when it is chosen again', async () => {
  await openConsultation('con-6');
  const choose = async () => {
    await press(/^AI Co-Pilot with/);
    await press(/^\+ Prescribe: Metformin/);
    await pass(0.5);
  };
  await choose();
  type('Drug name', '');
  await press('Close');
  await pass(0.5);
  await choose();
  expect([valueOf('Drug name'), valueOf('Dosage')]).toEqual(['Metformin', '1000mg']);
});
