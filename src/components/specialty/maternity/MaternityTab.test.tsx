import { act, fireEvent, screen } from '@testing-library/react-native';
import { FlatList } from 'react-native';

import { authStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';

import { Refusal } from '../../../../dev/server/api';
import { openScreen, pass, type, valueOf } from '../../../../dev/test/app';
import { bodiesOf, said, settle, tap, tapOneOf } from '../../../../dev/test/sheet';
import { keysOf } from '../../../../dev/test/ward';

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
  expect(valueOf('Gravida')).toBe('1');
  await tap('Save Pregnancy Record');
  expect(said()).toBe('Select a registered patient first.');
});

test("one woman's history is never booked for the next, and a date must be a real one", async () => {
  await openScreen('/maternity', { as: 'midwife' });
  const start = async (name: string) => {
    await tapOneOf('+ Register Pregnancy', 0);
    type('Search patient by name or phone', name);
    await tap(new RegExp(name, 'i'));
  };
  await start('Nneka');
  type('Gravida', '7');
  type('LMP Date (YYYY-MM-DD)', '06/07/2026');
  await tap('Save Pregnancy Record');
  await screen.findByText('Enter a real date as YYYY-MM-DD.');
  await tap('Cancel');
  await tapOneOf('+ Register Pregnancy', 0);
  expect(valueOf('Gravida')).toBe('1');
  await tap('Save Pregnancy Record');
  expect(said()).toBe('Select a registered patient first.');
});

test('what was typed under the wrong woman goes to the right one, and never waits for the wrong one', async () => {
  const server = await openScreen('/maternity', { as: 'midwife' });
  const choose = async (name: string) => {
    type('Search patient by name or phone', name);
    await settle();
    await tapOneOf(new RegExp(name), -1);
  };
  await tap('+ Register Pregnancy');
  await choose('Nneka');
  type('Gravida', '7');
  await choose('Amaka');
  await tap('Save Pregnancy Record');
  expect(bodiesOf(server, 'POST /maternity/fac-1/pregnancies')).toMatchObject([{ patientId: 'pat-5', gravida: 7 }]);
  await tapOneOf('+ Register Pregnancy', 0);
  await choose('Nneka');
  expect(valueOf('Gravida')).toBe('1');
});

test('a contact whose answer was lost is recorded once, though its number has moved on', async () => {
  const server = await openScreen('/maternity', { as: 'midwife' });
  const RECORD = 'POST /maternity/fac-1/pregnancies/:id/anc-contacts';
  await tap('ANC', 'tab');
  await tapOneOf('Record ANC Visit', 0);
  type('BP Systolic', '150');
  const mend = server.lose(RECORD);
  await tap('Save ANC Contact');
  await settle();
  mend();
  await tap('Send');
  expect(new Set(keysOf(server, RECORD)).size).toBe(1);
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

test('each tab reads its own list, and a refused board is said above it until a pull lifts that', async () => {
  const server = await openScreen('/maternity', { as: 'midwife' });
  await tap('ANC', 'tab');
  await tap('All Pregnancies', 'tab');
  expect(screen.getAllByText('Record ANC Visit')).toHaveLength(4);
  await tap('Active', 'tab');
  expect(screen.getAllByText('Record ANC Visit')).toHaveLength(3);

  await tap('Postnatal', 'tab');
  const pullWith = async (board: unknown) => {
    server.answer('GET /maternity/fac-1/board', board);
    act(() => screen.UNSAFE_getByType(FlatList).props.refreshControl.props.onRefresh());
    await settle();
  };
  await pullWith(new Refusal(403, 'No'));
  expect(screen.getByText('Not available for your account')).toBeTruthy();
  expect(screen.getAllByText('Zara Ibekwe')).toHaveLength(2);
  await pullWith({});
  expect(screen.queryByText('Not available for your account')).toBeNull();
});

test('an addendum saved before the full chart has come does not hide the older ones', async () => {
  const server = await openScreen('/maternity', { as: 'midwife' });
  const chart = 'GET /maternity/fac-1/pregnancies/:id';
  server.answer(chart, new Refusal(500, 'Down'));
  await tap(/Amaka Nwachukwu/);
  server.answer(chart, { addendums: [{ content: 'Sickle crisis in May' }, { content: 'Folate given' }] });
  await tap('+ Add Addendum');
  fireEvent.changeText(screen.getByPlaceholderText(/^Append a timestamped/), 'Folate given');
  await tap(/^Save/);
  await screen.findByText('Sickle crisis in May');
  expect(screen.getAllByText('Folate given')).toHaveLength(1);
});

test('an equal addendum of last month is not taken for one that never arrived', async () => {
  const server = await openScreen('/maternity', { as: 'midwife' });
  const chart = 'GET /maternity/fac-1/pregnancies/:id';
  server.answer(chart, new Refusal(500, 'Down'));
  await tap(/Amaka Nwachukwu/);
  await tap('+ Add Addendum');
  fireEvent.changeText(screen.getByPlaceholderText(/^Append a timestamped/), 'No concerns');
  server.isAway = true;
  await tap('Save Addendum');
  server.answer(chart, { addendums: [{ content: 'No concerns', authorId: userIdOf(authStore.getState().user) }] });
  server.isAway = false;
  await pass(60);
  expect(screen.getByText('No concerns')).toBeTruthy();
  expect(screen.getByDisplayValue('No concerns')).toBeTruthy();
});

test("an addendum that arrives late is said to be its own woman's", async () => {
  const server = await openScreen('/maternity', { as: 'midwife' });
  await tap('ANC', 'tab');
  await tap(/^Amaka Nwachukwu/);
  await tap('+ Add Addendum');
  const letGo = server.hold('POST /maternity/pregnancies/:id/addendum');
  fireEvent.changeText(screen.getByPlaceholderText(/^Append a timestamped/), 'Rash');
  await tap('Save Addendum');
  await tapOneOf('Close', -1);
  await act(async () => letGo());
  await settle();
  expect(said()).toMatch(/^Amaka Nwachukwu: /);
});
