import { act, fireEvent, screen, within } from '@testing-library/react-native';
import { router } from 'expo-router';
import { RefreshControl } from 'react-native';

import { Refusal } from '../../../../dev/server/api';
import { admissionOf } from '../../../../dev/server/records/admissions';
import { StandIn } from '../../../../dev/server/standIn';
import { lookAwayAndBack, openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';
import { bodiesOf, tap } from '../../../../dev/test/sheet';
import { openChart } from '../../../../dev/test/ward';

const TASKS = '/hospitals/admissions/adm-1/care-plan-tasks';

async function openPlan(as: string) {
  const server = await openChart(as, 'Summary');
  await press('📋 View care plan');
  await screen.findByText('Chest physiotherapy');
  return server;
}

test.each([
  ['pat-1?resourceKind=Admission', /missing a valid resourceKind/],
  ['pat-11?resourceKind=resident&careHomeId=fac-7&residentId=pat-12', /missing resident scope/],
  ['pat-2?resourceKind=admission&hospitalId=fac-1&admissionId=adm-1', /does not belong to the requested patient/],
  ['pat-11?resourceKind=resident&careHomeId=fac-1&residentId=pat-11', /does not belong to the requested care home/],
])("the link %s shows nobody's plan", async (link, why) => {
  await openScreen(`/care-plan/${link}`, { as: 'nurse' });
  expect(await screen.findByText(why)).toBeOnTheScreen();
});

test('a task whose answer was lost is created once', async () => {
  const server = await openPlan('nurse');
  type('Internal task title', 'Mouth care');
  const mend = server.lose(`POST ${TASKS}`);
  await press('Create task');
  await screen.findByText(/^No answer came/);
  mend();
  expect(await screen.findAllByText('Mouth care')).toHaveLength(1);
  expect(valueOf('Internal task title')).toBe('');
});

test('a task that was lost together with its list is seen to be there later on, though another time is proposed by then', async () => {
  const server = await openPlan('nurse');
  type('Internal task title', 'Mouth care');
  const lines = [`POST ${TASKS}`, `GET ${TASKS}`].map(server.lose);
  await press('Create task');
  await pass(12);
  await act(async () => router.back());
  await pass(600);
  lines.forEach((mend) => mend());
  await press('📋 View care plan');
  await screen.findByText('Mouth care');
  await screen.findByText('The first try has arrived after all.');
  expect(valueOf('Internal task title')).toBe('');
});

test("a task is due by the ward's clock, and hanging notes or directories hide no plan", async () => {
  const server = new StandIn();
  server.hold(`GET ${TASKS}/eligible-assignees`);
  await openChart('nurse', 'Summary', { server });
  server.hold('GET /hospitals/:id/admissions/:admission/notes');
  await press('📋 View care plan');
  await pass(8);
  await screen.findByText('Chest physiotherapy');
  type('Internal task title', 'Mouth care');
  type('Scheduled ISO date/time', '2027-01-05T14:30');
  await press('Create task');
  expect(bodiesOf(server, `POST ${TASKS}`)).toMatchObject([
    { scheduledFor: new Date(2027, 0, 5, 14, 30).toISOString() },
  ]);
  await screen.findByText(/Jan 5, 2027 · 2:30/);
});

test('where every answer is slow, the notes come with the plan', async () => {
  const server = await openChart('nurse', 'Summary');
  const chart = 'GET /hospitals/:id/admissions/:admission';
  const answers = [chart, `${chart}/notes`, `GET ${TASKS}`].map(server.hold, server);
  await press('📋 View care plan');
  await pass(9);
  answers.forEach((letGo) => letGo());
  await screen.findByRole('tab', { name: /^Notes, \d/ });
});

test('a task is assigned, and skipped for a reason; after a failed reload nothing is authored, and a refused plan is gone', async () => {
  const server = await openPlan('doctor');
  expect(screen.getByRole('button', { name: 'Assign' })).toBeDisabled();
  await tap(/^Bisi Adeyemi/, 'radio');
  await press('Assign');
  await screen.findByText('Current assignee · Bisi Adeyemi · Nurse · Nursing');
  expect(screen.getByRole('button', { name: 'Reassign' })).toBeDisabled();

  await press('Skip');
  await screen.findByText('A reason is required');
  type('ISO date for reschedule, or reason for skip/discontinue', 'Too tired');
  await press('Reschedule');
  await screen.findByText('Enter a valid ISO date and time before rescheduling');
  server.answer(`GET ${TASKS}`, new Refusal(500, 'Down.'));
  await press('Skip');
  await screen.findByText(/^Down\. Showing retained data/);
  expect(screen.getByText('Skipped')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Create task' })).toBeDisabled();
  expect(bodiesOf(server, `POST ${TASKS}/task-1/skip`)).toEqual([{ reason: 'Too tired' }]);

  server.answer(`GET ${TASKS}`, new Refusal(403, 'No longer your patient'));
  await press('Retry');
  await screen.findByText('No longer your patient');
  expect(screen.queryByText('Skipped')).toBeNull();
});

test('a directory that failed is read again with the plan', async () => {
  const server = await openPlan('nurse');
  server.answer(`GET ${TASKS}/eligible-assignees`, new Refusal(500, 'Down.'));
  await lookAwayAndBack();
  await screen.findByText(/^Showing retained same-scope choices/);
  server.answer(`GET ${TASKS}/eligible-assignees`, { assignees: [] });
  type('Internal task title', 'Mouth care');
  await press('Create task');
  await screen.findByText('No currently eligible same-facility doctor or nurse appointments were returned.');

  server.answer(`GET ${TASKS}/eligible-assignees`, {
    assignees: [{ practitionerRoleId: 'role-9', displayName: 'Ngozi Bako' }],
  });
  await act(async () => screen.UNSAFE_getAllByType(RefreshControl).at(-1)?.props.onRefresh());
  expect(screen.queryByText(/^No currently eligible/)).toBeNull();
});

test('a caregiver charts a resident: vitals survive a failure, tasks are completed, and no dose can be recorded', async () => {
  const server = await openScreen('/residents', { as: 'caregiver' });
  await press(/Comfort Etim/);
  const VITALS = 'POST /care-homes/fac-7/residents/pat-11/vitals';
  server.answer(VITALS, new Refusal(400, 'Try later'));
  await press('Record vitals');
  type('Weight', '53');
  await press('Save vitals');
  await screen.findByText('Try later');
  server.answer(VITALS, {});
  await press('Save vitals');
  await screen.findByText('Vitals recorded');
  expect(bodiesOf(server, VITALS)).toEqual([{ weight: 53 }, { weight: 53 }]);

  await tap(/^Meds/, 'tab');
  expect(screen.getAllByText(/^Administration is safety-blocked/)).toHaveLength(1);
  await tap(/^Care plan/, 'tab');
  expect(screen.queryByRole('button', { name: 'Skip' })).toBeNull();
  const lunch = within(screen.getByLabelText('Soft lunch, supervised'));
  await act(async () => fireEvent.press(lunch.getByRole('button', { name: 'Complete' })));
  await lunch.findByText('Completed');

  await press('Care Plan');
  await press('Skip');
  await screen.findByText('Task skipped');
  expect(server.requests('PATCH /care-homes/fac-7/residents/pat-11/care-plans/care-2/skip')).toHaveLength(1);
});

test('a plan that lies open shows what a colleague has done, and offers it to nobody again', async () => {
  const server = await openPlan('nurse');
  const [task] = admissionOf(server.world, 'adm-1').tasks;
  Object.assign(task ?? {}, { status: 'completed' });
  await pass(50);
  const answer = server.hold(`GET ${TASKS}`);
  server.hold('GET /hospitals/:id/admissions/:admission/notes');
  await pass(12);
  answer();
  // On a slow line a second read would lock the board meanwhile.
  server.hold(`GET ${TASKS}`);
  await pass(9);
  expect(screen.queryByRole('button', { name: 'Complete' })).toBeNull();
  screen.getByRole('tab', { name: 'Notes, 2' });
});

test('a dead spot in which nobody asked for anything takes no button of a plan away, and is told', async () => {
  const server = await openPlan('nurse');
  type('Internal task title', 'Turn the patient');
  server.isAway = true;
  await pass(62);
  expect(screen.getByText(/^You're offline/)).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Create task' })).toBeEnabled();
  server.isAway = false;
  await press('Create task');
  await screen.findByText('Care plan task persisted');

  server.answer(`GET ${TASKS}`, new Refusal(403, 'No longer your patient'));
  await pass(62);
  expect(screen.queryByText('Chest physiotherapy')).toBeNull();
});
