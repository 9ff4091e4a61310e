/*
 * Drives the care mode store against a mocked fetch: the stored fallback, an empty answer, an
 * answer that arrives after a reset, and a request held by the contract gate. The tests share one
 * store and its stored copy, so each begins with a reset.
 */
import { apiClient } from '@/core/api/client';
import { useAuthStore } from './authStore';
import { effectiveModes, useCareMode, type CareCapabilities } from './careMode';

const both: CareCapabilities = {
  facilityCareModes: ['outpatient', 'inpatient'],
  preference: 'both',
  effective: ['outpatient', 'inpatient'],
};
const fetched = jest.fn();
const answers = (status: number, body = {}) => new Response(JSON.stringify(body), { status });
const modes = () => useCareMode.getState();
const signedInAs = (userId: string) =>
  useAuthStore.setState({ status: 'authenticated', accessToken: 'a', user: { userId } });

beforeEach(() => {
  // Built anew for each call, since the body of a Response can be read only once.
  globalThis.fetch = fetched.mockReset().mockImplementation(async () => answers(200, { data: both }));
  modes().reset();
  signedInAs('u1');
});

test('without the server a person keeps the modes they had, and nobody else’s', async () => {
  await modes().fetch();
  await modes().fetch();
  expect(fetched).toHaveBeenCalledTimes(1);

  fetched.mockImplementation(async () => answers(503));
  // Unlike reset, this leaves the stored copy in place, as a restarted app would find it.
  const afterRestart = { capabilities: null, loaded: false };
  useCareMode.setState(afterRestart);
  await modes().fetch();
  expect(modes()).toMatchObject({ capabilities: both, usingFallback: true, error: expect.any(String) });

  useCareMode.setState(afterRestart);
  // The stored copy carries u1, so recall passes it over and only outpatients remain.
  signedInAs('u2');
  await modes().fetch();
  expect(effectiveModes(modes().capabilities)).toEqual(['outpatient']);
});

test('an answer without modes in force means outpatients', async () => {
  const answer = { facilityCareModes: ['inpatient'], preference: 'inpatient', effective: [] };
  fetched.mockResolvedValue(answers(200, { data: answer }));
  await modes().fetch();
  expect(modes().capabilities).toEqual({ ...answer, effective: ['outpatient'] });
});

test('an answer for a former session is dropped', async () => {
  let answer = (_response: Response) => {};
  fetched.mockReturnValueOnce(new Promise((done) => (answer = done)));
  const late = modes().fetch();
  // The reset comes before the answer, so the turn has moved on when fetch resumes.
  modes().reset();
  answer(answers(200, { data: both }));
  await late;
  expect(modes()).toMatchObject({ capabilities: null, loaded: false });
});

test('the modes are asked for again once the gate is open that held the question', async () => {
  fetched.mockResolvedValueOnce(answers(403, { message: 'Sign', code: 'CONTRACT_REQUIRED' }));
  void modes().fetch();
  await new Promise(setImmediate);
  // The held request has neither succeeded nor failed; loading stays true, and that is how the
  // gate's listener knows to ask again.
  expect(modes().loading).toBe(true);
  apiClient.clearContractGate();
  await new Promise(setImmediate);
  expect(modes()).toMatchObject({ loading: false, capabilities: both });
});
