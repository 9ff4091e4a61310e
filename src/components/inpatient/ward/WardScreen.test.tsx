import { act, screen } from '@testing-library/react-native';

import { Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, press, type } from '../../../../dev/test/app';
import { bodiesOf, tap } from '../../../../dev/test/sheet';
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
  await act(async () => jest.advanceTimersByTime(120_000));
  await screen.findByText('Vitals 2m ago');

  server.answer('GET /inpatient/my-patients', new Refusal(500, 'Down'));
  await act(async () => jest.advanceTimersByTime(30_000));
  await screen.findByText('Refresh failed. Showing the last known roster; it may not be current.');
  await tap(/^My patients only/, 'tab');
  expect(screen.getAllByText(/^No\. \d+$/)).toHaveLength(1);
});

test('a limit on resuscitation stands out however it is written', () => {
  const words = ['Full code', 'dnr', 'do_not_resuscitate', 'Limited, DNI', 'partial code'];
  expect(words.map(codeStatusTone)).toEqual(['neutral', 'danger', 'danger', 'danger', 'warning']);
});

test('nurse calls are answered, and a worklist that failed is never called empty', async () => {
  const server = new StandIn();
  const call = { nurseCallId: 'call-1', status: 'submitted' };
  server.answer('GET /nurse-calls/fac-1', new Refusal(500, ''));
  await openScreen('/ward', { as: 'nurse', server });
  await screen.findByText('The nurse-call worklist is unavailable. Do not assume it is empty.');
  server.answer('GET /nurse-calls/fac-1', [call]);
  await press('Retry');
  await press('Acknowledge');
  await screen.findByText('Nurse call acknowledged');
  server.answer('GET /nurse-calls/fac-1', []);
  await press('Resolve');
  await screen.findByText('No active nurse calls.');
  expect(bodiesOf(server, 'POST /nurse-calls/fac-1/call-1/resolve')).toEqual([{ resolutionCode: 'attended' }]);
});

test('a patient is admitted to a bed of the chosen ward, and the next admission starts without them', async () => {
  const server = await openScreen('/ward', { as: 'nurse' });
  await press('+ Admit Patient');
  type('Find registered patient', 'fatima');
  await press(/^Fatima Aliyu/);
  await press('Bed 4');
  await press('Surgical Ward (5 free)');
  await press('Confirm Admission');
  await screen.findByText('Enter the primary admitting diagnosis');
  type('Primary admitting diagnosis / clinical indication', ' Appendicitis ');
  await press('Confirm Admission');
  await screen.findByText('Fatima Aliyu admitted');
  expect(bodiesOf(server, 'POST /hospitals/fac-1/admissions')).toEqual([
    {
      patientId: 'pat-2',
      patientName: 'Fatima Aliyu',
      primaryDiagnosis: 'Appendicitis',
      wardId: 'SURG',
      admissionType: 'elective',
    },
  ]);
  await screen.findByText('3 under your care');

  await press('+ Admit Patient');
  await press('Confirm Admission');
  await screen.findByText('Search and select a registered patient first');
});
