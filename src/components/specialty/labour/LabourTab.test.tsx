import { screen } from '@testing-library/react-native';

import { Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';
import { bodiesOf, said, tap, tapOneOf } from '../../../../dev/test/sheet';
import { keysOf } from '../../../../dev/test/ward';

const OBSERVE = 'POST /maternity/fac-1/labour/labour-1/observations';

test('an observation is tried again under its key, a corrected one under a new key, and its alerts are told', async () => {
  const server = await openScreen('/labour', { as: 'midwife' });
  await tap('Record observation');
  type('Temperature (°C)', '37,2');
  await tap('Save observation');
  expect(said()).toBe('Temperature must be a number.');

  type('Temperature (°C)', '37.2');
  server.answer(OBSERVE, new Refusal(504, 'No answer'));
  await tap('Save observation');
  await tap('Send');
  await tap('Discard');
  type('Temperature (°C)', '37.2');
  type('Fetal heart rate (/min)', '96');
  server.answer(OBSERVE, { alertHits: [{}] });
  await tap('Save observation');

  const [first, again, corrected] = bodiesOf(server, OBSERVE);
  expect(first?.idempotencyKey).toMatch(/^labour-obs_/);
  expect(again).toEqual(first);
  expect(corrected?.idempotencyKey).not.toBe(first?.idempotencyKey);
  expect(corrected?.entries).toEqual([
    { definitionCode: 'fetalHeartRate', value: 96 },
    { definitionCode: 'temperature', value: 37.2 },
  ]);
  const alarm = 'Mercy Tarka: Recorded — 1 alert raised. Open the chart on the web console.';
  expect(said()).toBe(alarm);
  expect(screen.queryByText('Save observation')).toBeNull();

  // The toast goes; the alarm doesn't before somebody has taken note of it.
  await pass(60);
  await screen.findByText(alarm);
  await press('Acknowledge');
  expect(screen.queryByText(alarm)).toBeNull();
});

test('readings without an answer are charted once, and the same ones half an hour later are new', async () => {
  const server = await openScreen('/labour', { as: 'midwife' });
  const chart = async () => {
    await tapOneOf('Record observation', 0);
    type('Fetal heart rate (/min)', '140');
    await tap('Save observation');
  };
  const mend = server.lose(OBSERVE);
  await chart();
  expect(said()).toMatch(/^Mercy Tarka: No answer came/);
  await tap('Cancel');
  await chart();
  await tap('Cancel');
  mend();
  await pass(30 * 60);
  await chart();
  const [first, again, later] = bodiesOf(server, OBSERVE).map(({ idempotencyKey }) => idempotencyKey);
  expect(again).toBe(first);
  expect(later).not.toBe(first);
  await tapOneOf('Record observation', 0);
  await screen.findByText(/^Taken at/);
});

test('readings that are on their way are not charted with the next ones', async () => {
  const server = await openScreen('/labour', { as: 'midwife' });
  server.hold(OBSERVE);
  await tapOneOf('Record observation', 0);
  type('Maternal pulse (/min)', '88');
  await tap('Save observation');
  await tap('Cancel');
  await tapOneOf('Record observation', 0);
  expect(valueOf('Maternal pulse (/min)')).toBe('');
});

test('an escalation from a dead spot soon says whom to call', async () => {
  const server = await openScreen('/labour', { as: 'midwife' });
  server.hold('POST /maternity/fac-1/labour/labour-1/escalate-doctor');
  await tapOneOf('Escalate to Quenmara 24/7 Doctor', 0);
  type('Clinical complication / reason', 'Cord prolapse');
  await tap('Send Escalation Now');
  await pass(15);
  expect(said()).toBe("No answer came: don't rely on it. Call the doctor directly.");
});

test('a call for help that is made again is heard again, with the words that are still there', async () => {
  const server = await openScreen('/labour', { as: 'midwife' });
  const ESCALATE = 'POST /maternity/fac-1/labour/labour-1/escalate-doctor';
  const mend = server.lose(ESCALATE);
  await tapOneOf('Escalate to Quenmara 24/7 Doctor', 0);
  type('Clinical complication / reason', 'Cord prolapse');
  await tap('Send Escalation Now');
  await tap('Cancel');
  mend();
  await tapOneOf('Escalate to Quenmara 24/7 Doctor', 0);
  await tap('Send Escalation Now');
  expect(bodiesOf(server, ESCALATE).map(({ reason }) => reason)).toEqual(['Cord prolapse', 'Cord prolapse']);
  expect(new Set(keysOf(server, ESCALATE)).size).toBe(2);
});

test('twins have no single heart rate, and an escalation that cannot go says so', async () => {
  const server = new StandIn();
  server.answer('GET /maternity/fac-1/labour', [
    { flowsheetId: 'chart', multipleGestation: true },
    { status: 'referred' },
  ]);
  await openScreen('/labour', { as: 'midwife', server });
  await tap('Record observation');
  expect(screen.queryByLabelText('Fetal heart rate (/min)')).toBeNull();
  await tap('Cancel');
  await tap('Escalate to Quenmara 24/7 Doctor');
  await tap('Send Escalation Now');
  expect(said()).toBe('This labour record has no identifier the server can act on.');
});
