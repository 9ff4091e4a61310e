import { screen } from '@testing-library/react-native';

import { type Asked, Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, pass } from '../../../../dev/test/app';
import { tap } from '../../../../dev/test/sheet';
import { codeStatusTone } from './roster';

test("a long roster is drawn in part, one's own patients first, and stays when a refresh fails", async () => {
  const server = new StandIn();
  const rows = Array.from({ length: 1000 }, (_, n) => ({
    admissionId: `a${n}`,
    patientName: `No. ${n}`,
    mine: n === 700,
    latestVitalAt: n === 700 ? new Date().toISOString() : undefined,
  }));
  server.answer('GET /inpatient/my-patients', rows);
  await openScreen('/rounds', { as: 'doctor', server });
  const names = await screen.findAllByText(/^No\. \d+$/);
  expect(names[0]).toHaveTextContent('No. 700');
  expect(names.length).toBeLessThan(30);

  // A roster that lies open at the nurses' station goes on counting, though no poll changes it.
  await pass(120);
  await screen.findByText('Vitals 2m ago');

  server.answer('GET /inpatient/my-patients', new Refusal(500, 'Down'));
  await pass(30);
  await screen.findByText('Refresh failed. Showing the last known roster; it may not be current.');
  await tap(/^My patients only/, 'tab');
  expect(screen.getAllByText(/^No\. \d+$/)).toHaveLength(1);
});

test('everybody on the ward is asked for, and a list that a limit may have ended says so', async () => {
  const server = new StandIn();
  const rows = Array.from({ length: 70 }, (_, n) => ({ admissionId: `a${n}`, patientName: `No. ${n}` }));
  server.answer('GET /inpatient/my-patients', ({ query }: Asked) => {
    if (Number(query.limit) > 50) throw new Refusal(400, 'Limit too high');
    return rows.slice(0, Number(query.limit));
  });
  await openScreen('/rounds', { as: 'doctor', server });
  await screen.findByText('Only 50 patients are listed');
  server.answer('GET /inpatient/my-patients', ({ query }: Asked) => rows.slice(0, Number(query.limit)));
  await pass(30);
  await screen.findByText('70 on the unit');
  expect(screen.queryByText(/^Only /)).toBeNull();
});

test('a limit on resuscitation stands out however it is written', () => {
  const words = ['Full code', 'dnr', 'do_not_resuscitate', 'Limited, DNI', 'partial code'];
  expect(words.map(codeStatusTone)).toEqual(['neutral', 'danger', 'danger', 'danger', 'warning']);
});
