import { act, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { admissionOf } from '../../../../dev/server/records/admissions';
import { StandIn } from '../../../../dev/server/standIn';
import { openChart } from '../../../../dev/test/ward';
import { openScreen, pass, press, type } from '../../../../dev/test/app';
import { bodiesOf, said, tap } from '../../../../dev/test/sheet';
import { touch } from '../../../../dev/test/touch';

const CHART = '/hospitals/fac-1/admissions/adm-1';

async function record(sign: string, value: string) {
  await press('Record vitals');
  type(sign, value);
  await press('Save vitals');
}

test('a temperature alone leaves the last complete score on the card, and never calls the patient well', async () => {
  await openChart('nurse', 'Vitals');
  await screen.findByText('NEWS2 7 · High Risk');
  await record('Temperature', '36.8');
  await screen.findByText('Last complete score: NEWS2 7 · High Risk');
  expect(screen.getAllByText('NEWS2 incomplete')).toHaveLength(2);
  expect(screen.queryByText(/Normal|Low Risk/)).toBeNull();
});

test('while newer vitals wait for a signal nobody is called well by older ones, and they show once they are in', async () => {
  const server = new StandIn();
  const well = { temperature: 36.8, heartRate: 70, bloodPressure: '120/80', respiratoryRate: 15, oxygenSaturation: 98 };
  admissionOf(server.world, 'adm-1').vitals = [{ ...well, recordedAt: new Date().toISOString() }];
  server.hold(`GET ${CHART}/bill`);
  await openChart('nurse', 'Vitals', { server });
  await screen.findByText('NEWS2 0 · Normal');
  server.isAway = true;
  await record('Heart rate', '135');
  await screen.findByText('Newer vitals are on their way');
  expect(screen.queryByText(/Normal/)).toBeNull();
  await tap(/^Notes/, 'tab');
  await press('Doctor Round');
  await press('🩺 Prefill Vitals');
  await screen.findByText(/^Newer vitals are on their way, and nothing was filled in/);
  expect(screen.getByLabelText('Objective (O)')).toHaveDisplayValue('');
  // A nurse writes the round down, and signs it as no doctor.
  expect(screen.queryByPlaceholderText(/^Dr\. /)).toBeNull();
  await tap(/^Vitals/, 'tab');

  server.isAway = false;
  const mend = server.lose(`GET ${CHART}/vitals`);
  await pass(60);
  expect(server.requests(`POST ${CHART}/vitals`)).toHaveLength(1);
  expect(screen.queryByText(/Normal/)).toBeNull();

  mend();
  await press('Try again');
  await screen.findByText(/^Triggers: Severe tachycardia/);
  expect(screen.queryByText('Newer vitals are on their way')).toBeNull();
});

test('after half an hour without a signal the vitals arrive once, in order, and what a closed chart refuses is named', async () => {
  const server = await openChart('nurse', 'Vitals');
  await pass(2);
  server.isAway = true;
  // Each is typed in the minute in which it is begun.
  await pass(60 - new Date().getSeconds());
  const [first, second] = [new Date(), new Date(Date.now() + 900_000)].map((at) =>
    at.toLocaleTimeString('en-GB', { hour: '2-digit', minute: '2-digit' }),
  );
  await record('Heart rate', '90');
  await pass(900);
  await press('Record vitals');
  type('Notes (optional)', 'Restless');
  type('Heart rate', '95');
  await press('Save vitals');
  await pass(900);
  server.isAway = false;
  await pass(300);
  // The chart dates them by their arrival.
  expect(bodiesOf(server, `POST ${CHART}/vitals`)).toMatchObject([
    { heartRate: 90, notes: expect.stringMatching(`^Taken on \\d+ \\w+ at ${first}\\.$`) },
    { heartRate: 95, notes: expect.stringMatching(`^Taken on \\d+ \\w+ at ${second}\\. Restless$`) },
  ]);

  server.isAway = true;
  await record('Heart rate', '99');
  await pass(60);
  admissionOf(server.world, 'adm-1').stay.status = 'discharged';
  server.isAway = false;
  await pass(300);
  await act(async () => router.dismissTo('/'));
  const words = /Vitals · Chinedu Okeke · MED-2: the stay had ended by then.* what you measured on .*: HR 99$/;
  await screen.findByText(words);
  await press('Resume Sync');
  expect(said()).toMatch(words);
});

test('vitals that arrive late stand where they belong: a later alarm is still the latest', async () => {
  const server = await openChart('nurse', 'Vitals');
  await pass(2);
  server.isAway = true;
  await record('Heart rate', '80');
  await pass(3600);
  const recordedAt = new Date().toISOString();
  admissionOf(server.world, 'adm-1').vitals.unshift({ heartRate: 140, respiratoryRate: 30, recordedAt });
  await pass(3600);
  server.isAway = false;
  await pass(300);
  expect(server.requests(`POST ${CHART}/vitals`)).toHaveLength(1);
  await screen.findByText(/^Triggers: Severe tachypnea/);
  expect(screen.getAllByText(/^(80|140) bpm$/).map(({ props }) => parseInt(props.children))).toEqual([140, 80]);
});

test('what was measured and left in the sheet goes along with no later round', async () => {
  const server = await openChart('nurse', 'Vitals');
  await press('Record vitals');
  type('Temperature', '39.4');
  await press('Close');
  await pass(1800);
  await record('Heart rate', '80');
  await pass(1);
  expect(bodiesOf(server, `POST ${CHART}/vitals`)).toEqual([expect.not.objectContaining({ temperature: 39.4 })]);
});

test('without a signal the vitals of a patient from the roster are taken all the same, also while the chart arrives', async () => {
  const server = await openScreen('/ward', { as: 'nurse' });
  const row = await screen.findByRole('button', { name: /^Hadiza Usman/ });
  server.isAway = true;
  await touch(row);
  await press('Record vitals');
  type('Temperature', '39.1');
  server.isAway = false;
  await pass(60);
  await press('Save vitals');
  await pass(1);
  expect(bodiesOf(server, 'POST /hospitals/fac-1/admissions/adm-2/vitals')).toMatchObject([{ temperature: 39.1 }]);
  await screen.findByRole('tab', { name: /^Summary/ });
  expect(screen.getAllByRole('heading', { name: 'Hadiza Usman' })).toHaveLength(1);
});
