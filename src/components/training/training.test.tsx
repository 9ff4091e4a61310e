import { act, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { netStatus } from '@/core/api/netStatus';

import { Refusal } from '../../../dev/server/api';
import { academy } from '../../../dev/server/records/academy';
import { minutesAgo } from '../../../dev/server/records/when';
import { StandIn } from '../../../dev/server/standIn';
import { openScreen, pass, press, type } from '../../../dev/test/app';
import { bodiesOf, tap, tapOneOf } from '../../../dev/test/sheet';

const as = 'medicine_store_attendant';
const ENROLLMENT = '/academy/enrollments/enr-1';
const SUBMIT = 'POST /academy/attempts/:id/submit';

test('an owner nominates her staff, keeps what she typed through a failure, and withdraws', async () => {
  const server = new StandIn();
  server.answer('GET /academy/courses', [{ courseId: 'children', title: 'The sick child', totalMinutes: 90 }]);
  await openScreen('/training', { as: 'pharmacy_admin', server });
  await screen.findByText(/about 2 hours/);
  await press('Apply or nominate staff');
  await press('Kemi Lawal');
  type('Why do you want this training? (optional)', ' New at the counter ');
  const mend = server.lose('POST /academy/applications');
  await press('Send application');
  await screen.findByText(/^No answer came/);
  mend();
  await press('Retry');
  await screen.findAllByText(/^Nomination sent/);
  expect(screen.getAllByText(/^For Kemi Lawal · nominated by Uche Okafor/)).toHaveLength(1);
  expect(bodiesOf(server, 'POST /academy/applications')[0]).toEqual({
    courseId: 'children',
    motivation: 'New at the counter',
    nomineeUserId: 'user-17',
  });

  await press('Withdraw application');
  await press('Withdraw');
  await screen.findByText('Withdrawn');
  expect(screen.getByText('Application withdrawn.')).toBeOnTheScreen();
});

test('who leaves while an application is being sent still hears that it was', async () => {
  const server = await openScreen('/training', { as });
  await press('Apply');
  const letGo = server.hold('POST /academy/applications');
  await press('Send application');
  await act(async () => router.back());
  letGo();
  await screen.findByText(/^Application sent/);
});

test('who withdraws an application whose answer was lost can send the same one again', async () => {
  const server = new StandIn();
  server.answer('GET /academy/courses', [{ courseId: 'children', title: 'The sick child' }]);
  await openScreen('/training', { as, server });
  await press('Apply');
  const mend = server.lose('POST /academy/applications');
  await press('Send application');
  mend();
  await tapOneOf('Withdraw application', 0);
  await press('Withdraw');
  await screen.findByText('Withdrawn');
  await press('Send application');
  await screen.findByText('Step 1 of 6: Applied');
});

test('who is no learner is sent to the web console, and nothing is asked', async () => {
  const server = await openScreen('/training/learn/enr-1', { as: 'nurse' });
  await screen.findByText(/Staff training work is on the web console/);
  expect(server.requests('GET /academy/*')).toEqual([]);
});

test('a learner reads, fails a quiz without being given its answers, and has to wait for the next try', async () => {
  const server = await openScreen('/training', { as });
  await screen.findByText('You already have an application for this course.');
  await press('Continue training');
  await press('Mark lesson as done');
  await screen.findByText('2/2 lessons');
  await press('Start quiz');
  await tap('In a refrigerator', 'radio');
  await press('Submit answers (1/2)');
  await press('Keep answering');
  expect(server.requests(SUBMIT)).toEqual([]);
  await press('Submit answers (1/2)');
  await press('Submit');
  await screen.findByText('Wrong: 2. Which pack is sold first?');
  expect(screen.queryByText(/^Right answer/)).toBeNull();

  await press('Back to the course');
  await screen.findByText('Best score: 50%');
  const cooldown = new Refusal(409, 'Wait', 'ACADEMY_QUIZ_COOLDOWN', { retryAt: minutesAgo(-30) });
  server.answer(`POST ${ENROLLMENT}/modules/storage/quiz`, cooldown);
  await press('Start quiz');
  await screen.findByText(/^Read the lessons for this module again first\. You can retake this quiz from \w/);
  expect(screen.queryByRole('button', { name: 'Retry' })).toBeNull();
});

test('without a network an opened module can still be read, and another says why it can not', async () => {
  const server = await openScreen('/training/learn/enr-1', { as });
  await screen.findByText('Heat, light and damp');
  server.isAway = true;
  await act(async () => netStatus.set(false));
  await tap(/When to refer/, 'tab');
  await screen.findByText(/^You are offline and this module has not been opened/);
  await tap(/Storing medicines/, 'tab');
  await screen.findByText('Showing the copy saved on this phone.');
  expect(screen.queryByRole('button', { name: 'Start quiz' })).toBeNull();
  await press('Mark lesson as done');
  await screen.findByText(/^You are offline, so your progress was not saved/);
  await act(async () => netStatus.set(true));
});

describe('the final exam', () => {
  const MINUTE = 60_000;
  const START = `POST ${ENROLLMENT}/final-exam`;

  /** Unless told otherwise, the phone's clock is half an hour ahead of the server's. The exam takes 20 minutes. */
  async function openCourse(attemptId: string, ahead = 30 * MINUTE) {
    const server = new StandIn();
    Object.assign(academy(server.world).enrollments[0] ?? {}, {
      lessonsDone: ['heat', 'expiry', 'danger-signs'],
      best: { storage: 100, referral: 100 },
    });
    const questions = [{ questionId: 'q', stem: 'Refer?', options: [{ id: 'a', text: 'Yes' }] }];
    const exam = { attemptId, kind: 'final_exam', status: 'in_progress', passMark: 70, questions };
    let startedAt: number | undefined;
    /** Cut, and no start arrives. */
    const line = { isCut: false };
    server.answer(START, () => {
      if (line.isCut) return new Promise(() => {});
      const resumed = startedAt !== undefined;
      startedAt ??= Date.now() - ahead;
      const at = (time: number) => new Date(time).toISOString();
      return { ...exam, resumed, startedAt: at(startedAt), deadlineAt: at(startedAt + 20 * MINUTE) };
    });
    await openScreen('/training/learn/enr-1', { as, server });
    return { server, exam, line };
  }

  async function startExam() {
    await press('Start final exam');
    await press('Start');
  }

  test("runs by the server's clock, is handed in once when the time is up, and shows a result that comes as a refusal", async () => {
    const { server, exam } = await openCourse('timed');
    server.answer(SUBMIT, new Refusal(400, 'Try again'));
    await startExam();
    await screen.findByText(/^(20:00|19:5\d) left$/);
    await tap('Yes', 'radio');
    jest.setSystemTime(Date.now() + 20 * MINUTE);
    await pass(1);
    await screen.findByText('Try again');
    await pass(5);
    expect(bodiesOf(server, SUBMIT)).toEqual([{ answers: { q: 'a' } }]);

    server.answer(SUBMIT, new Refusal(409, 'Closed', undefined, { ...exam, status: 'expired' }));
    await press('Retry');
    await screen.findByText('Time ran out');
  });

  test("goes on by the server's clock after leaving, and after a start whose answer was late or lost", async () => {
    const { server } = await openCourse('resumed');
    const mend = server.lose(START);
    await startExam();
    await pass(60);
    mend();
    await press('Retry');
    await screen.findByText(/^(19:0|18:5)\d left$/);

    await tap('Yes', 'radio');
    await press('Leave for now');
    jest.setSystemTime(Date.now() + 5 * MINUTE);
    const letGo = server.hold(START);
    await startExam();
    await pass(20);
    await act(async () => letGo());
    await screen.findByText(/^13:[34]\d left$/);
    expect(server.requests(SUBMIT)).toEqual([]);
    expect(screen.getByRole('button', { name: 'Submit answers (1/1)' })).toBeOnTheScreen();
  });

  test('loses no time to a start that never arrived', async () => {
    const { server, line } = await openCourse('unlucky', 0);
    line.isCut = true;
    await startExam();
    await pass(270);
    line.isCut = false;
    const mend = server.lose(START);
    await press('Retry');
    await pass(30);
    mend();
    await press('Retry');
    await screen.findByText(/^19:\d\d left$/);
  });

  test('gains none by a second start, on a phone whose clock is a little slow', async () => {
    const { server } = await openCourse('slow', -20_000);
    const mend = server.lose(START);
    await startExam();
    await pass(30);
    await press('Retry');
    await pass(30);
    mend();
    await press('Retry');
    await screen.findByText(/^(19:0|18:5)\d left$/);
  });

  test('is handed in when the time is up although a submission by hand got no answer', async () => {
    const { server } = await openCourse('hanging');
    server.answer(SUBMIT, () => new Promise(() => {}));
    await startExam();
    await tap('Yes', 'radio');
    jest.setSystemTime(Date.now() + 20 * MINUTE - 10_000);
    await press('Submit answers (1/1)');
    await pass(25);
    expect(server.requests(SUBMIT)).toHaveLength(2);
  });
});

test('answers that arrived though nobody was told are not asked for again', async () => {
  const server = await openScreen('/training/learn/enr-1', { as });
  await press('Start quiz');
  await tap('In a refrigerator', 'radio');
  await press('Submit answers (1/2)');
  const mend = server.lose(SUBMIT);
  await press('Submit');
  await screen.findByText(/Your answers are still here/);
  mend();
  await press('Leave for now');
  await screen.findByText('Best score: 50%');
});

test('a lesson whose mark gets no answer holds up no quiz', async () => {
  const server = await openScreen('/training/learn/enr-1', { as });
  server.answer(`POST ${ENROLLMENT}/lessons/:id/complete`, () => new Promise(() => {}));
  await press('Mark lesson as done');
  await press('Start quiz');
  await screen.findByText(/^Choose one answer/);
});

test('a certificate says when it no longer holds, and is shared by its own number', async () => {
  const server = new StandIn();
  server.answer('GET /academy/certificates/:id', { certificateId: 'QT/7', status: 'revoked' });
  await openScreen('/training/certificate/old', { as, server });
  await screen.findByText('This certificate is revoked.');
  const shared = jest.spyOn(Reflect.get(globalThis, 'device').share, 'text').mockResolvedValue('shared');
  await press('Share the link');
  expect(shared).toHaveBeenCalledWith({
    message: expect.stringMatching(/^Check my Quenmara Training certificate: https:.*\/academy\/verify\/QT%2F7$/),
  });
});
