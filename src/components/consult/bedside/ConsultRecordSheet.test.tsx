import { screen } from '@testing-library/react-native';

import { type } from '../../../../dev/test/app';
import { bodiesOf, said, showSheet, tap } from '../../../../dev/test/sheet';
import { ConsultRecordSheet } from './ConsultRecordSheet';

test('vitals and added tests are sent; what is no number, or was never added, is not', async () => {
  const server = await showSheet(
    <ConsultRecordSheet visible consultationId="con-6" onClose={jest.fn()} onSaved={jest.fn()} />,
  );
  type('Result (e.g. Positive / Negative)', 'Positive');
  await tap('Add to patient');
  expect(said()).toBe('Add at least one vital or rapid test');

  await tap('+ Add rapid test');
  await tap('Blood glucose');
  type('Value', '0');
  type('Unit', 'mmol/L');
  await tap('+ Add rapid test');
  expect(screen.getByText('0 mmol/L')).toBeTruthy();
  type('Temperature', '3..6');
  await tap('Add to patient');
  expect(said()).toBe('Temperature must be a number');

  type('Temperature', '36,8');
  await tap('Add to patient');
  expect(bodiesOf(server, 'POST /consultations/con-6/point-of-care')).toEqual([
    {
      vitals: { temp: 36.8 },
      pointOfCareTests: [
        { type: 'malaria_rdt', result: 'Positive' },
        { type: 'blood_glucose', value: '0', unit: 'mmol/L' },
      ],
    },
  ]);
});
