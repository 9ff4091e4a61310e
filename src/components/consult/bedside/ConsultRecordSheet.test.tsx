import { screen } from '@testing-library/react-native';

import { type } from '../../../../dev/test/app';
import { bodiesOf, said, showSheet, tap } from '../../../../dev/test/sheet';
import { ConsultRecordSheet } from './ConsultRecordSheet';

test('vitals and tests are sent, the one being typed too; what is no number is not', async () => {
  const server = await showSheet(
    <ConsultRecordSheet visible consultationId="con-6" onClose={jest.fn()} refresh={jest.fn()} />,
  );
  await tap('Add to patient');
  expect(said()).toBe('Add at least one vital or rapid test');
  type('Result (e.g. Positive / Negative)', 'Positive');
  await tap('+ Add rapid test');
  await tap('Blood glucose');
  type('Value', '0');
  type('Unit', 'mmol/L');
  expect(screen.queryByText('0 mmol/L')).toBeNull();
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
