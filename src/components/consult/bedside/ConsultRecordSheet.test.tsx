import { act, screen } from '@testing-library/react-native';

import { pass, type } from '../../../../dev/test/app';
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
  screen.getByText(/^In mg\/dL or in mmol\/L\?/);
  type('Unit', 'mmol/L');
  expect(screen.queryByText(/^In mg\/dL/)).toBeNull();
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

test('what got no answer stands apart with its time, and never goes along with the next reading', async () => {
  const sheet = <ConsultRecordSheet visible consultationId="con-7" onClose={jest.fn()} refresh={jest.fn()} />;
  const server = await showSheet(sheet);
  const mend = server.lose('POST /consultations/con-7/point-of-care');
  type('Temperature', '39.4');
  await tap('Add to patient');
  await pass(40);
  await act(async () => mend());
  screen.getByText(/^Temp 39.4/);
  type('Temperature', '37.1');
  await tap('Add to patient');
  await tap('Send');
  const records = server.requests('POST /consultations/con-7/point-of-care');
  expect(records.map(({ body }) => body.vitals)).toEqual([{ temp: 39.4 }, { temp: 37.1 }, { temp: 39.4 }]);
  expect(records[2]?.headers['idempotency-key']).toBe(records[0]?.headers['idempotency-key']);
});
