import { screen } from '@testing-library/react-native';

import { Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, pass, type, valueOf } from '../../../../dev/test/app';
import { bodiesOf, said, tap, tapOneOf } from '../../../../dev/test/sheet';
import { keysOf } from '../../../../dev/test/ward';

const inOrder = (texts: RegExp) => screen.getAllByText(texts).map(({ props }) => props.children);

test('without a facility a board says so, and asks for nothing', async () => {
  const server = await openScreen('/theatre', { as: 'cmo' });
  await screen.findByText('The theatre board is scoped to a facility. Ask an administrator to assign yours.');
  expect(server.requests('GET /theatre/*')).toEqual([]);
});

test('a board on which nothing answers any more is not live, and shows its age', async () => {
  const server = await openScreen('/theatre', { as: 'theatre-nurse' });
  await screen.findByText(/Theatre · board/);
  server.hold('GET /theatre/fac-1/board');
  await pass(30 * 60);
  expect(screen.queryByText(/Theatre · board/)).toBeNull();
  await screen.findByText(/30m ago/);
});

test("theatre: a tab's own list is read only once the tab is opened", async () => {
  const server = await openScreen('/theatre', { as: 'theatre-nurse' });
  await screen.findByText('No pre-op assessment');
  expect(server.requests('GET /theatre/fac-1/cases')).toEqual([]);
  await tap('All cases', 'tab');
  expect(screen.getByText(/Bashir Lamido · Theatre 1/)).toBeTruthy();
});

test('theatre: each case that is urgent in some way says so', async () => {
  const server = new StandIn();
  const priorities = ['category_2_urgent', 'non_urgent', 'Semi-urgent'];
  server.answer('GET /theatre/fac-1/board', { cases: priorities.map((priority) => ({ priority })) });
  await openScreen('/theatre', { as: 'theatre-nurse', server });
  await screen.findByText('Semi Urgent');
  expect(inOrder(/urgent$/i)).toEqual(['Category 2 Urgent', 'Semi Urgent']);
});

test('incidents: the open ones come first, the newest of them on top', async () => {
  await openScreen('/incidents', { as: 'quality-officer' });
  await screen.findByText('Falls — From Bed');
  expect(inOrder(/^INC-/)).toEqual(['INC-26-0035', 'INC-26-0034', 'INC-26-0031']);
  await tap(/M&M/, 'tab');
  expect(screen.getByText('Case AF31C9')).toBeTruthy();
});

test('blood bank: a reading that is refused late names its refrigerator', async () => {
  const server = await openScreen('/blood-bank', { as: 'blood-bank-scientist' });
  await tap('Cold chain', 'tab');
  await tap('Log a temperature');
  type('Storage location or device ID', 'FRIDGE-2');
  type('Temperature (°C)', '+4');
  server.answer('POST /blood-bank/fac-1/cold-chain', new Refusal(422, 'Not in use'));
  await tap('Save reading');
  expect(said()).toBe('FRIDGE-2: Not in use');
});

test('blood bank: a round of readings keeps the place and nothing else', async () => {
  const server = await openScreen('/blood-bank', { as: 'blood-bank-scientist' });
  await tap('Cold chain', 'tab');
  await tap('Log a temperature');
  type('Storage location or device ID', 'FREEZER-2');
  type('Temperature (°C)', ' -18 ');
  await tap('Save reading');
  await tap('Log a temperature');
  await tap('Save reading');
  expect(said()).toBe('Enter the temperature as a number.');
  expect(bodiesOf(server, 'POST /blood-bank/fac-1/cold-chain')).toEqual([
    { equipmentId: 'FREEZER-2', temperatureC: -18, recordedAt: expect.any(String) },
  ]);
});

test('blood bank: a closed sheet keeps its texts, and what is on its way is logged once', async () => {
  const server = await openScreen('/blood-bank', { as: 'blood-bank-scientist' });
  server.hold('POST /blood-bank/fac-1/cold-chain');
  await tap('Cold chain', 'tab');
  await tap('Log a temperature');
  type('Storage location or device ID', 'FRIDGE-2');
  type('Temperature (°C)', '4.2');
  await tap('Cancel');
  const reopenAndSave = async () => {
    await tap('Log a temperature');
    expect(valueOf('Temperature (°C)')).toBe('4.2');
    await tap('Save reading');
    await tap('Cancel');
  };
  await reopenAndSave();
  await reopenAndSave();
  expect(server.requests('POST /blood-bank/fac-1/cold-chain')).toHaveLength(1);
});

test("dialysis: a save that ends late leaves the next patient's sheet open", async () => {
  const server = await openScreen('/dialysis', { as: 'dialysis-nurse' });
  const RECORD = 'POST /dialysis/fac-1/sessions/session-2/complications';
  let answer = (_: object) => {};
  server.answer(RECORD, () => new Promise((resolve) => (answer = resolve)));
  await tapOneOf('Record complication', 0);
  await tap('Chest Pain');
  await tap('Save complication');
  await tap('Cancel');
  await tapOneOf('Record complication', 1);
  type('Intervention (optional)', 'Saline');
  answer({});
  await tap('Cramps');
  expect(said()).toMatch(/: Complication recorded$/);
  expect(bodiesOf(server, RECORD)).toEqual([{ code: 'chest_pain' }]);
  expect(screen.getByDisplayValue('Saline')).toBeTruthy();
});

test('dialysis: a card names what has happened, and nobody passes for free of isolation unread', async () => {
  const server = new StandIn();
  server.answer('GET /dialysis/fac-1/board', new Refusal(500, 'Down'));
  await openScreen('/dialysis', { as: 'dialysis-nurse', server });
  await screen.findByText('Cramps');
  expect(screen.getAllByText(/ · isolation not known$/)).toHaveLength(3);
});

test('dialysis: a refused unit hides its sessions, and trying again reads the unit too', async () => {
  const server = new StandIn();
  server.answer('GET /dialysis/fac-1/board', new Refusal(403, 'No'));
  await openScreen('/dialysis', { as: 'dialysis-nurse', server });
  await screen.findByText('Not available for your account');
  expect(screen.queryByText('Record complication')).toBeNull();
  server.answer('GET /dialysis/fac-1/board', {});
  await tap('Try again');
  expect(screen.getAllByText('Record complication')).toHaveLength(2);
});

test('surveillance: a classification is sent only once it differs', async () => {
  const server = await openScreen('/surveillance', { as: 'surveillance-officer' });
  await tapOneOf('Change classification', 0);
  await tap('Update classification');
  await tap('Confirmed', 'radio');
  await tap('Update classification');
  expect(bodiesOf(server, 'PATCH /surveillance/fac-1/cases/case-2/status')).toEqual([{ status: 'confirmed' }]);
});

test('surveillance: what a colleague has confirmed meanwhile is not put back', async () => {
  const server = await openScreen('/surveillance', { as: 'surveillance-officer' });
  await tapOneOf('Change classification', 0);
  await tap('Probable', 'radio');
  const confirmed = [{ caseId: 'case-2', status: 'confirmed' }];
  server.answer('GET /surveillance/fac-1/tier1-worklist', confirmed);
  server.answer('GET /surveillance/fac-1/cases', confirmed);
  await pass(60);
  await screen.findByText('Changed meanwhile: Confirmed');
  await tap('Update classification');
  expect(server.requests('PATCH /surveillance/fac-1/cases/case-2/status')).toEqual([]);
});

test('surveillance: a classification that never left is not said to have arrived when its sheet opens again', async () => {
  const server = await openScreen('/surveillance', { as: 'surveillance-officer' });
  await tapOneOf('Change classification', 0);
  await tap('Confirmed', 'radio');
  server.isAway = true;
  await tap('Update classification');
  server.isAway = false;
  await tap('Cancel');
  await tapOneOf('Change classification', 0);
  await pass(1);
  screen.getByText('Case classification');
  expect(String(said())).not.toMatch(/has arrived after all/);
});

test('surveillance: a classification that was changed back is set anew, though the first had no answer', async () => {
  const server = await openScreen('/surveillance', { as: 'surveillance-officer' });
  const SET = 'PATCH /surveillance/fac-1/cases/case-2/status';
  const confirm = async () => {
    await tapOneOf('Change classification', 0);
    await tap('Confirmed', 'radio');
    await tap('Update classification');
  };
  const mend = server.lose(SET);
  await confirm();
  await pass(2);
  mend();
  const suspected = [{ caseId: 'case-2', status: 'suspected' }];
  server.answer('GET /surveillance/fac-1/tier1-worklist', suspected);
  server.answer('GET /surveillance/fac-1/cases', suspected);
  await pass(60);
  await confirm();
  expect(new Set(keysOf(server, SET)).size).toBe(2);
});

test('mortuary: a check shows on both tabs, until the paperwork changes or one that fails takes it away', async () => {
  const server = await openScreen('/mortuary', { as: 'mortuary-attendant' });
  await tapOneOf('Check release readiness', 0);
  await tap('Admissions', 'tab');
  expect(screen.getByText('All release conditions are met')).toBeTruthy();
  server.answer('GET /deaths/fac-1/worklists', { coronerCases: [{}] });
  await pass(60);
  expect(screen.queryByText('All release conditions are met')).toBeNull();

  await tapOneOf('Check release readiness', 0);
  server.answer('GET /deaths/*/release-gate', new Refusal(500, 'Registry down'));
  await tap('Re-check');
  expect(screen.getByText('Registry down')).toBeTruthy();
  expect(screen.queryByText('All release conditions are met')).toBeNull();
});
