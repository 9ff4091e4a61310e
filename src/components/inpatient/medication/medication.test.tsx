import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';

import { biometrics } from '@/platform/biometrics';

import { Refusal } from '../../../../dev/server/api';
import { NURSE_PIN } from '../../../../dev/server/areas/inpatient/doses';
import { admissionOf, packCodeOf, wristbandOf } from '../../../../dev/server/records/admissions';
import { StandIn } from '../../../../dev/server/standIn';
import { pass, press, type, valueOf } from '../../../../dev/test/app';
import { playCamera, showCode } from '../../../../dev/test/camera';
import { bodiesOf, tap } from '../../../../dev/test/sheet';
import { openChart } from '../../../../dev/test/ward';
import { nearestTime } from './bedside';

const DOSE = '/hospitals/admissions/adm-1/medications/dose-1';
const CONFIRM = 'Confirm Administration (Biometric / PIN)';
const PIN = 'Nurse PIN (fallback if biometric unavailable)';

const card = () => within(screen.getByLabelText('Azithromycin'));
const begin = () => act(async () => fireEvent.press(card().getByRole('button', { name: 'Begin safety check' })));

async function scan(wristband = wristbandOf('adm-1')) {
  type('Wristband presentation code', ` ${wristband} `);
  await press('Verify wristband');
}

async function identify(dose = '500mg') {
  await screen.findByText('Step 2 of 4');
  type('GS1 package code', packCodeOf('06151100000001'));
  await press('Continue with package');
  expect(screen.getByLabelText('Prepared dose')).toHaveDisplayValue('');
  await tap(/full name/, 'checkbox');
  expect(screen.getByRole('button', { name: 'Run server safety checks' })).toBeDisabled();
  await tap(/date of birth/, 'checkbox');
  type('Prepared dose', dose);
  type('Prepared route', 'IV');
  await press('Run server safety checks');
}

async function reachSignOff(server = new StandIn()) {
  await openChart('nurse', 'MAR', { server });
  await begin();
  await scan();
  await identify();
  await screen.findByText('All checks passed');
  return server;
}

/** Gives the way to end the device's prompt with a recognised finger. */
function holdPrompt() {
  let recognise = (_: boolean) => {};
  jest.spyOn(biometrics, 'hasHardware').mockResolvedValue(true);
  jest.spyOn(biometrics, 'isEnrolled').mockResolvedValue(true);
  jest.spyOn(biometrics, 'confirm').mockImplementation(() => new Promise((done) => (recognise = done)));
  return () => act(async () => recognise(true));
}

async function prescribeOndansetron(frequency: string) {
  await press('Prescribe medication');
  type('Drug name', 'Ondansetron');
  type('Dosage (e.g. 500mg)', '4mg');
  type('Route (e.g. oral, IV)', 'IV');
  type('Frequency (e.g. BD, TDS, PRN)', frequency);
  type('Governed package GTIN', '0615-1100 0000 09 99');
  await press('Prescribe');
}

afterEach(() => jest.restoreAllMocks());

test('a dose is recorded only after wristband, pack, identifiers, the server and a signature have agreed', async () => {
  const server = await openChart('nurse', 'MAR');
  await begin();
  await scan(wristbandOf('adm-2'));
  await screen.findByText('This wristband belongs to another patient. No medication was recorded as administered.');

  await scan();
  await identify('5g');
  await screen.findByText(/^The prepared dose is not the ordered dose/);
  expect(screen.getByText('Step 1 of 4')).toBeOnTheScreen();

  await scan();
  await identify();
  await press(CONFIRM);
  await screen.findByText('Biometric confirmation or a 4-digit Nurse PIN is required for dual sign-off.');
  expect(server.requests(`PATCH ${DOSE}`)).toEqual([]);

  type(PIN, NURSE_PIN);
  await press(CONFIRM);
  await screen.findByText('Medication administered and recorded');
  expect(await card().findByText('Administered')).toBeOnTheScreen();
  expect(card().queryByRole('button')).toBeNull();
  expect(bodiesOf(server, `PATCH ${DOSE}`)).toEqual([
    { status: 'administered', ppidAuthorization: expect.stringMatching(/^authorization/), nursePin: NURSE_PIN },
  ]);
});

test('a second press while the prompt is open sends nothing more, and a finger needs no PIN', async () => {
  const server = await reachSignOff();
  const recognise = holdPrompt();
  await press(CONFIRM);
  await press(CONFIRM);
  await recognise();
  await screen.findByText('Medication administered and recorded');
  expect(biometrics.confirm).toHaveBeenCalledTimes(1);
  expect(bodiesOf(server, `PATCH ${DOSE}`)).toEqual([
    { status: 'administered', ppidAuthorization: expect.any(String) },
  ]);
});

test('an authorization that expires while the prompt is open is not sent', async () => {
  const server = await reachSignOff();
  const recognise = holdPrompt();
  await press(CONFIRM);
  jest.setSystemTime(Date.now() + 6 * 60_000);
  await recognise();
  await screen.findByText('The safety authorization expired. Repeat the bedside verification.');
  expect(screen.getByText('Step 1 of 4')).toBeOnTheScreen();
  expect(server.requests(`PATCH ${DOSE}`)).toEqual([]);
});

test('a device whose clock runs ahead can record a dose: the server judges the authorization', async () => {
  const server = new StandIn();
  server.answer(`POST ${DOSE}/ppid/verify`, { authorizationToken: 'one', expiresAt: '2020-01-01T00:00:00Z' });
  server.answer(`PATCH ${DOSE}`, {});
  await reachSignOff(server);
  type(PIN, NURSE_PIN);
  await press(CONFIRM);
  await screen.findByText('Medication administered and recorded');
});

test('when the answer is lost, the record shows that the dose was given, and nobody is told that it was not', async () => {
  const server = await reachSignOff();
  server.lose(`PATCH ${DOSE}`);
  type(PIN, NURSE_PIN);
  await press(CONFIRM);
  await screen.findByText('The medication record shows that this dose has been given.');
  expect(screen.queryByText(/No medication was recorded/)).toBeNull();
  expect(screen.queryByRole('button', { name: 'Verify wristband' })).toBeNull();
  expect(server.requests(`PATCH ${DOSE}`)).toHaveLength(1);
});

test('after a broken answer no later failure says that the dose was not recorded', async () => {
  const server = await reachSignOff();
  server.answer(`PATCH ${DOSE}`, new Refusal(504, 'Gateway timeout'));
  type(PIN, NURSE_PIN);
  await press(CONFIRM);
  await screen.findByText(/Outcome unknown/);

  // The camera is on again, and may well be pointing at the wristband.
  server.answer(`POST ${DOSE}/ppid/start`, new Refusal(409, 'This wristband is not active.'));
  await scan();
  await screen.findByText(/^This wristband is not active. The dose may have been recorded/);
  expect(screen.queryByText(/No medication was recorded/)).toBeNull();

  // The nurse closes the sheet to look at the record, as she was told.
  await press('Close');
  await begin();
  await scan();
  await screen.findByText(/^This wristband is not active. The dose may have been recorded/);
});

test('a conflict leaves the outcome open until the record has been read', async () => {
  const server = await reachSignOff();
  server.answer(`PATCH ${DOSE}`, new Refusal(409, 'This authorization was used.'));
  const mend = server.lose('GET /hospitals/admissions/adm-1/medications');
  type(PIN, NURSE_PIN);
  await press(CONFIRM);
  await screen.findByText(/^This authorization was used. The dose may have been recorded/);
  mend();
  server.answer(`POST ${DOSE}/ppid/start`, new Refusal(409, 'This wristband is not active.'));
  await scan();
  await screen.findByText('This wristband is not active. No medication was recorded as administered.');
});

test('a dose that a colleague has given meanwhile is neither given again nor withheld', async () => {
  const server = await openChart('nurse', 'MAR');
  const [dose] = admissionOf(server.world, 'adm-1').doses;
  await begin();
  Object.assign(dose ?? {}, { status: 'administered' });
  await scan();
  await screen.findByText('The medication record shows that this dose has been given.');
  expect(screen.queryByText(/No medication was recorded/)).toBeNull();
  await press('Done');
  expect(card().queryByRole('button')).toBeNull();
});

test('a dose that is withheld or stopped while it is being checked says so, and lost checks record nothing', async () => {
  const server = await openChart('nurse', 'MAR');
  const [dose] = admissionOf(server.world, 'adm-1').doses;
  await begin();
  const mend = server.lose(`POST ${DOSE}/ppid/start`);
  await scan();
  await screen.findByText(/^Network request failed.* No medication was recorded as administered.$/);
  mend();
  await pass(60);
  await scan();
  await screen.findByText('Step 2 of 4');
  expect(screen.queryByText(/Find out why/)).toBeNull();
  Object.assign(dose ?? {}, { status: 'withheld' });
  await identify();
  await screen.findByText('All checks passed');
  await screen.findByText(/“Withheld”. Find out why/);
  Object.assign(dose ?? {}, { status: 'discontinued' });
  await pass(62);
  await screen.findByText(/“Discontinued”. Find out why/);
});

test.each(['its order', 'the stay'])(
  'whoever holds a drug hears that %s has ended, and can go no further',
  async (what) => {
    const server = await openChart('nurse', 'MAR');
    const admission = admissionOf(server.world, 'adm-1');
    await begin();
    await scan();
    await screen.findByText('Step 2 of 4');
    if (what === 'the stay') admission.stay.status = 'discharged';
    else admission.doses = admission.doses.slice(1);
    await pass(62);
    await screen.findByText(/^Azithromycin can no longer be recorded here/);
    admission.stay.status = 'active';
    await pass(62);
    expect(screen.queryByText('Step 2 of 4')).toBeNull();
    await press('Done');
    expect(screen.queryByText(/can no longer be recorded/)).toBeNull();
  },
);

test('a dose that was given while its withholding was being typed is not withheld', async () => {
  const server = await openChart('nurse', 'MAR');
  const [dose] = admissionOf(server.world, 'adm-1').doses;
  await act(async () => fireEvent.press(card().getByRole('button', { name: 'Withhold' })));
  type('Reason', 'Vomiting');
  Object.assign(dose ?? {}, { status: 'administered' });
  await press('Confirm withhold');
  await screen.findAllByText('The medication record shows that this dose has been given.');
  expect(screen.getByRole('button', { name: 'Confirm withhold' })).toBeDisabled();
  expect(server.requests(`PATCH ${DOSE}`)).toEqual([]);
});

test('a dose counts as given as soon as the server says so, whatever else of the chart hangs', async () => {
  const server = await reachSignOff();
  await act(
    async () => void ['bill', 'notes'].forEach((part) => server.hold(`GET /hospitals/fac-1/admissions/adm-1/${part}`)),
  );
  server.hold('GET /hospitals/admissions/adm-1/medications');
  type(PIN, NURSE_PIN);
  await press(CONFIRM);
  expect(await card().findByText('Administered')).toBeOnTheScreen();
});

test.each([
  [502, /^Azithromycin · .*:\d\d .* · Chinedu Okeke: The dose may have been recorded/],
  [400, /^Azithromycin · .* · Chinedu Okeke: That PIN is not correct.$/],
])('a nurse who has closed the sheet while the dose was on its way hears how it ended: %i', async (status, words) => {
  const server = await reachSignOff();
  let fail = (_: Refusal) => {};
  server.answer(`PATCH ${DOSE}`, () => new Promise((_, refuse) => (fail = refuse)));
  type(PIN, NURSE_PIN);
  await press(CONFIRM);
  await press('Close');
  await waitFor(() => expect(screen.queryByText('Bedside medication safety')).toBeNull());
  await act(async () => fail(new Refusal(status, 'That PIN is not correct.')));
  await screen.findByText(words);
});

test('a pass that arrives after starting over, or without an authorization, is none', async () => {
  const server = await openChart('nurse', 'MAR');
  let answer = (_: unknown) => {};
  server.answer(`POST ${DOSE}/ppid/verify`, () => new Promise((done) => (answer = done)));
  await begin();
  await scan();
  await identify();
  await press('Start over');
  await act(async () => answer({ authorizationToken: 'late' }));
  expect(screen.getByText('Step 1 of 4')).toBeOnTheScreen();

  await scan();
  await identify();
  await act(async () => answer({}));
  await screen.findByText(/^One or more medication safety checks failed/);
});

test('the scheduled time nearest to now is offered', () => {
  const times = ['soon', '2026-07-27T08:00:00Z', '2026-07-27T20:00:00Z'];
  const at = (clock: string) => nearestTime(times, Date.parse(`2026-07-27T${clock}:00Z`));
  expect([at('19:00'), at('14:00')]).toEqual([times[2], times[1]]);
});

test('a doctor prescribes and withholds; a prescription whose answer was lost shows, and is made once', async () => {
  const server = await openChart('doctor', 'MAR');
  const PRESCRIBE = 'POST /hospitals/admissions/adm-1/medications';
  await act(async () => fireEvent.press(card().getByRole('button', { name: 'Withhold' })));
  type('Reason', ' Vomiting ');
  await press('Confirm withhold');
  expect(await card().findByText('Withheld')).toBeOnTheScreen();
  expect(bodiesOf(server, `PATCH ${DOSE}`)).toEqual([{ status: 'withheld', withheldReason: 'Vomiting' }]);

  await prescribeOndansetron('tds');
  await screen.findByText('Enter a valid next scheduled date and time');
  type('Next scheduled time (ISO)', '2026-07-27T14:30:00-04:00');
  const mend = server.lose(PRESCRIBE);
  await press('Prescribe');
  await screen.findByText('4mg · IV · TDS', { includeHiddenElements: true });
  expect(bodiesOf(server, PRESCRIBE)).toMatchObject([
    { gtin: '06151100000009', scheduledTimes: ['2026-07-27T18:30:00.000Z'] },
  ]);
  mend();
  expect(valueOf('Drug name')).toBe('');
  expect(screen.getAllByText('4mg · IV · TDS', { includeHiddenElements: true })).toHaveLength(1);
});

test('the same dose, written again once the first is on the record, is a second one', async () => {
  const server = await openChart('doctor', 'MAR');
  const mend = server.lose('POST /hospitals/admissions/adm-1/medications');
  await prescribeOndansetron('STAT');
  await screen.findByText('4mg · IV · STAT', { includeHiddenElements: true });
  mend();
  await pass(5);
  await press('Cancel');
  await prescribeOndansetron('STAT');
  await screen.findByText('Medication prescribed');
  expect(screen.getAllByText('4mg · IV · STAT')).toHaveLength(2);
});

test("a prescription without an answer has not arrived because a colleague's single dose has", async () => {
  const server = await openChart('doctor', 'MAR');
  server.answer('POST /hospitals/admissions/adm-1/medications', new Refusal(504, 'Late'));
  await prescribeOndansetron('PRN');
  const { doses } = admissionOf(server.world, 'adm-1');
  const [dose] = doses;
  const stat = { drugName: 'Ondansetron', dosage: '4mg', route: 'IV', frequency: 'STAT' };
  if (dose) doses.push({ ...dose, ...stat, administrationId: 'theirs' });
  await pass(120);
  await screen.findByText('4mg · IV · STAT', { includeHiddenElements: true });
  expect(valueOf('Drug name')).toBe('Ondansetron');
});

test('a prescription on its way is not typed over with the next, which its answer would wipe', async () => {
  const server = await openChart('doctor', 'MAR');
  server.answer('POST /hospitals/admissions/adm-1/medications', () => new Promise(() => {}));
  await prescribeOndansetron('PRN');
  type('Drug name', 'Morphine');
  type('Dosage (e.g. 500mg)', '10mg');
  expect(screen.getByLabelText('Drug name')).toHaveDisplayValue('Ondansetron');
  expect(screen.getByLabelText('Dosage (e.g. 500mg)')).toHaveDisplayValue('4mg');
});

test('the next medicine can be written while the chart is still being read', async () => {
  const server = await openChart('doctor', 'MAR');
  server.hold('GET /hospitals/fac-1/admissions/adm-1/bill');
  await prescribeOndansetron('STAT');
  await screen.findByText('Medication prescribed');
  await press('Prescribe medication');
  expect(screen.getByLabelText('Drug name')).toBeEnabled();
});

test("a drug chosen by mistake takes its suggested dose away with it, and leaves the doctor's own", async () => {
  const server = await openChart('doctor', 'MAR');
  server.answer('GET /catalog/drugs', [
    { name: 'Metformin', commonDosages: ['500mg'], commonFrequencies: ['BD'] },
    { name: 'Metoclopramide', commonDosages: ['10mg'], commonFrequencies: ['TDS'] },
  ]);
  const choose = async (drug: string) => {
    fireEvent(screen.getByLabelText('Drug name'), 'focus');
    type('Drug name', 'Met');
    await press(drug);
  };
  await press('Prescribe medication');
  await choose('Metformin');
  type('Frequency (e.g. BD, TDS, PRN)', 'STAT');
  await choose('Metoclopramide');
  expect(screen.getByLabelText('Dosage (e.g. 500mg)')).toHaveDisplayValue('10mg');
  expect(screen.getByLabelText('Frequency (e.g. BD, TDS, PRN)')).toHaveDisplayValue('STAT');
  type('Drug name', 'Morphine');
  expect(screen.getByLabelText('Dosage (e.g. 500mg)')).toHaveDisplayValue('');
});

test('why a wristband was refused stays in sight, though it is still before the camera', async () => {
  playCamera();
  const server = await openChart('nurse', 'MAR');
  await begin();
  await showCode(wristbandOf('adm-2'));
  await screen.findByRole('button', { name: 'Repeat all checks' });
  await showCode(wristbandOf('adm-2'));
  await pass(1);
  await screen.findByRole('button', { name: 'Repeat all checks' });
  expect(server.requests(`POST ${DOSE}/ppid/start`)).toHaveLength(1);
});
