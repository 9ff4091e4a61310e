import { act, fireEvent, screen } from '@testing-library/react-native';

import { openScreen, press, type } from '../../../../dev/test/app';
import { tap } from '../../../../dev/test/sheet';

async function connect(code: string) {
  fireEvent.changeText(await screen.findByLabelText('Connect code'), code);
  await press('Connect');
}

it('takes no other code while it connects', async () => {
  const server = await openScreen('/care-connect', { as: 'nurse' });
  const letGo = server.hold('POST /care-connect/redeem');
  await connect('K7M2QX');
  expect(screen.getByLabelText('Connect code').props.editable).toBe(false);
  await act(async () => letGo());
  await screen.findByText(/^Connected to/);
});

it('records onto the visit or the chart, and leaves nothing for the next patient', async () => {
  const server = await openScreen('/care-connect', { as: 'nurse' });
  await connect('quenmara-connect:k7m2qx');
  await press('Record test');
  await screen.findByText('Select the test result');
  await press('Positive');
  await press('Record test');
  await screen.findByText('Malaria RDT on the visit — the doctor will see it');
  await tap('Urinalysis', 'tab');
  await press('Negative');
  type('Note (optional)', 'faint line');
  await press('Done with this patient');

  await connect('R4T9BD');
  expect((await screen.findByLabelText('Note (optional)')).props.value).toBe('');
  expect(screen.getByRole('tab', { name: 'Urinalysis', selected: true })).toBeOnTheScreen();
  await press('Record vitals');
  type('Heart rate', '80');
  await press('Save vitals');
  await screen.findByText("Vitals saved to the patient's chart");
  expect(screen.getByText('✓ 1 entry recorded this session')).toBeOnTheScreen();
  expect(server.requests('POST /care-connect/:id/record').map(({ body }) => body)).toEqual([
    { pointOfCareTests: [{ type: 'malaria_rdt', name: 'Malaria RDT', result: 'positive' }] },
    { vitals: { heartRate: 80 } },
  ]);
  expect(server.requests('POST /care-connect/:id/close')).toHaveLength(1);
});
