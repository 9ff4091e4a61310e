import { screen } from '@testing-library/react-native';

import { openScreen, type } from '../../../../dev/test/app';
import { bodiesOf, said, tap, tapOneOf } from '../../../../dev/test/sheet';

test("a woman who is registered stands first, once, and the form is the next one's", async () => {
  const server = await openScreen('/maternity', { as: 'midwife' });
  await tap('+ Register Pregnancy');
  type('Search patient by name or phone', 'nneka');
  await tap(/Nneka Onuoha/);
  type('Gravida', '4-');
  await tap('Save Pregnancy Record');
  expect(said()).toBe('Gravida must be a number.');
  type('Gravida', '4');
  await tap('High');
  await tap('Save Pregnancy Record');
  expect(bodiesOf(server, 'POST /maternity/fac-1/pregnancies')).toEqual([
    { patientId: 'pat-15', patientName: 'Nneka Onuoha', gravida: 4, parity: 0, riskLevel: 'high' },
  ]);
  expect(screen.getAllByText(/^(Nneka|Amaka) /).map(({ props }) => props.children)).toEqual([
    'Nneka Onuoha',
    'Amaka Nwachukwu',
  ]);

  await tapOneOf('+ Register Pregnancy', 0);
  expect(screen.getByLabelText('Gravida').props.value).toBe('1');
  await tap('Save Pregnancy Record');
  expect(said()).toBe('Select a registered patient first.');
});

test('a contact holds only what was measured on this woman', async () => {
  const server = await openScreen('/maternity', { as: 'midwife' });
  await tap('ANC', 'tab');
  await tapOneOf('Record ANC Visit', 0);
  type('BP Systolic', '150');
  type('BP Diastolic', ' ');
  type('Weight (kg)', '7o');
  await tap('Save ANC Contact');
  expect(said()).toBe('Weight (kg) must be a number.');
  type('Weight (kg)', '70');
  await tap('Save ANC Contact');
  await tapOneOf('Record ANC Visit', 1);
  await tap('Save ANC Contact');

  const none = {
    systolicBP: null,
    diastolicBP: null,
    weightKg: null,
    fetalHeartRate: null,
    fundalHeightCm: null,
    notes: null,
  };
  expect(bodiesOf(server, 'POST /maternity/fac-1/pregnancies/:id/anc-contacts')).toEqual([
    { contactNumber: 2, findings: { ...none, systolicBP: 150, weightKg: 70 } },
    { contactNumber: 2, findings: none },
  ]);
});
