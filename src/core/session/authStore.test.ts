/*
 * Drives the auth store together with the API client, sync queue, push and storage against a
 * scripted `fetch`, and checks the state, what the device keeps and what was sent. A test fills
 * `answers` by method and path; the fake `fetch` notes what goes out in `requests`, so the token
 * behind a call can be compared. Timers are faked, and waiting work moves on through `settle`.
 * Store and storage are shared between tests, so the setup signs out and empties them first. Many
 * tests hold an answer back, change the session meanwhile and then let it arrive.
 */
import { apiClient } from '@/core/api/client';
import { netStatus } from '@/core/api/netStatus';
import { syncQueue } from '@/core/api/syncQueue';
import { asyncStorageCache, makeCacheEntry } from '@/core/data/readCache';
import { devicePush } from '@/platform/push';
import { biometricStorage } from './biometricVault';
import { scopeOf, useAuthStore, type AuthState } from './authStore';
import { getPasskeyAssertion, PasskeyFlowError } from './passkeys';
import { APP_ID, registerForPush, unregisterPush } from './push';
import { readSessionUser, type SessionUser } from './sessionUser';
import { profileStorage, tokenStorage } from './storage';

// Just the prompt is replaced; `PasskeyFlowError` stays the real class, which the `toBeInstanceOf`
// check below relies on.
jest.mock('./passkeys', () => ({ ...jest.requireActual('./passkeys'), getPasskeyAssertion: jest.fn() }));

/**
 * A promise in place of the tuple lets a test choose the moment at which the server answers.
 */
type Answer = [status: number, body?: object] | Promise<[status: number, body?: object]>;
interface Request {
  call: string;
  token?: string;
  mode?: string;
  body?: unknown;
}

const nurse: SessionUser = { userId: 'u1', email: 'nurse@x.example', role: 'nurse', facilityId: 'f1' };
const doctor: SessionUser = { userId: 'u2', email: 'doctor@x.example', role: 'doctor', facilityId: 'f1' };
/** A refresh token works once, and so belongs to one test. */
const pair = (name: string) => ({
  accessToken: `a-${name}`,
  refreshToken: `r-${name} of ${expect.getState().currentTestName}`,
});
const data = (content: object): Answer => [200, { success: true, data: content }];

/**
 * Keyed by method and path after /api/v1, such as 'POST /auth/login'. The values are functions, so
 * an answer is worked out anew per request.
 */
let answers: Record<string, () => Answer>;
let requests: Request[];
const sentTo = (call: string) => requests.filter((request) => request.call === call);

const auth = () => useAuthStore.getState();
/**
 * Even 0 ms is of use: the async variant also runs the promise callbacks that are waiting, such as
 * a fetch that has just been started.
 */
const settle = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

const signIn = async (user: object = nurse, name = '1') => {
  answers['POST /auth/login'] = () => data({ tokens: pair(name), user });
  return auth().login('nurse@x.example', 'secret');
};

/** The app starts anew over what the device has kept. */
const restart = async () => {
  // `true` replaces the state whole instead of merging it. Storage is left alone, so whatever
  // `hydrate` brings back was really kept there.
  useAuthStore.setState(useAuthStore.getInitialState(), true);
  await auth().hydrate();
  await settle();
};

beforeEach(async () => {
  jest.useFakeTimers();
  requests = [];
  answers = {};
  globalThis.fetch = jest.fn(async (url, { method = 'GET', headers = {}, body } = {}) => {
    const sent = new Headers(headers);
    const call = `${method} ${String(url).split('/api/v1')[1]}`;
    // Noted before the answer is worked out, so an answer can look at `requests.at(-1)` and find
    // the very request it is for.
    requests.push({
      call,
      token: sent.get('Authorization')?.replace('Bearer ', ''),
      mode: sent.get('X-Environment-Mode') ?? undefined,
      body: typeof body === 'string' ? JSON.parse(body) : undefined,
    });
    // A call that nobody scripted succeeds with an empty object; a test therefore names just the
    // answers it cares about.
    const [status, content = {}] = await (answers[call]?.() ?? [200]);
    return new Response(JSON.stringify(content), { status });
  });
  // The sign-out has to come before the reset, which would take away the session it is to end. The
  // requests it causes are dropped by the last line.
  await auth().logout();
  useAuthStore.setState(useAuthStore.getInitialState(), true);
  localStorage.clear();
  requests = [];
});

test('a password signs in, and a restart finds the session and refreshes its person', async () => {
  let keptAtSignIn: string | null = null;
  // Looks into storage from within the store's own notification: the profile must be kept by the
  // time subscribers hear of the sign-in, not merely once `login` resolves.
  const stop = useAuthStore.subscribe(({ status }) => {
    if (status === 'authenticated') keptAtSignIn ??= localStorage.getItem('quenmara.profile');
  });
  expect(await signIn()).toEqual({ mfaRequired: false });
  stop();
  expect(keptAtSignIn).toContain('u1');

  answers['GET /auth/me'] = () => data({ ...nurse, name: 'Ada' });
  await restart();
  // The tokens can come from nowhere but storage here, while the name 'Ada' stands just in the
  // answer of /auth/me; both halves of a restart are thus covered.
  expect(auth()).toMatchObject({ ...pair('1'), status: 'authenticated', hydrated: true, user: { name: 'Ada' } });
});

test('a refused password leaves its words, and nobody signed in', async () => {
  answers['POST /auth/login'] = () => [401, { message: 'Wrong password', code: 'BAD' }];
  await expect(auth().login('a', 'b')).rejects.toMatchObject({ code: 'BAD' });
  expect(auth()).toMatchObject({ status: 'unauthenticated', error: 'Wrong password' });
  // Without an mfaToken the second step could never be completed, so `login` has to reject instead
  // of opening it.
  answers['POST /auth/login'] = () => data({ mfaRequired: true });
  await expect(auth().login('a', 'b')).rejects.toThrow('MFA challenge missing token');
});

describe('the second step', () => {
  beforeEach(async () => {
    // Of the three methods named here the store is expected to keep 'totp' and 'passkey' and to
    // drop 'sms'.
    const challenge = { mfaRequired: true, mfaToken: 'm', mfaMethods: ['totp', 'sms', 'passkey'], user: nurse };
    answers['POST /auth/login'] = () => data(challenge);
    await auth().login('nurse@x.example', 'secret');
  });

  test('stays open after a wrong code, and a right one signs in', async () => {
    expect(auth()).toMatchObject({ status: 'mfa_required', mfaPending: { methods: ['totp', 'passkey'] } });
    answers['POST /mfa/validate'] = () => [401, { message: 'Wrong code' }];
    await expect(auth().verifyMfa('000000')).rejects.toThrow();
    expect(auth()).toMatchObject({ status: 'mfa_required', mfaPending: { mfaToken: 'm' }, error: 'Wrong code' });

    // This answer brings no user, so the person expected below has to be the one remembered from
    // the password step.
    answers['POST /mfa/validate'] = () => data({ tokens: pair('1') });
    await auth().verifyMfa('123456');
    expect(auth()).toMatchObject({ status: 'authenticated', mfaPending: null, error: null, user: { userId: 'u1' } });
    // Success uses the challenge up; the same code finds nothing to answer a second time.
    await expect(auth().verifyMfa('123456')).rejects.toThrow('No MFA challenge in progress');
  });

  test('signs nobody in once it is cancelled', async () => {
    let answer = (_answer: [number, object]) => {};
    // `answer` becomes the promise's resolver when the request goes out, which is why `settle` has
    // to run before it is called.
    answers['POST /mfa/validate'] = () => new Promise((done) => (answer = done));
    const late = auth().verifyMfa('123456');
    await settle();
    auth().cancelMfa();
    answer([200, { data: { tokens: pair('1') } }]);
    await late;
    expect(auth()).toMatchObject({ status: 'unauthenticated', user: null, accessToken: null });
  });

  test('takes a passkey; a closed prompt changes nothing', async () => {
    jest.mocked(getPasskeyAssertion).mockRejectedValueOnce({ error: 'UserCancelled' });
    expect(await auth().verifyMfaWithPasskey()).toEqual({ cancelled: true });
    expect(auth()).toMatchObject({ status: 'mfa_required', error: null });

    jest.mocked(getPasskeyAssertion).mockResolvedValueOnce({ id: 'key' });
    answers['POST /passkeys/authentication/options'] = () => data({ challengeId: 'c', options: {} });
    answers['POST /passkeys/authentication/verify'] = () => data({ tokens: pair('1') });
    expect(await auth().verifyMfaWithPasskey()).toEqual({ cancelled: false });
    const [verified] = sentTo('POST /passkeys/authentication/verify');
    // The challenge id comes from the options call and the mfaToken from the pending second step;
    // verification needs both beside the prompt's response.
    expect(verified?.body).toEqual({ challengeId: 'c', response: { id: 'key' }, mfaToken: 'm' });
  });
});

test('a passkey that fails is worded, a closed prompt is not', async () => {
  // A prompt that timed out counts as closed, just like one the user cancelled: no error is left
  // and the promise resolves.
  jest.mocked(getPasskeyAssertion).mockRejectedValueOnce({ error: 'TimedOut' });
  expect(await auth().signInWithPasskey()).toEqual({ cancelled: true });
  expect(auth()).toMatchObject({ status: 'unauthenticated', error: null });
  // The prompt succeeds this time, but the passkey calls are unscripted and their empty answers
  // hold no tokens, so the flow itself has to fail.
  jest.mocked(getPasskeyAssertion).mockResolvedValueOnce({});
  await expect(auth().signInWithPasskey()).rejects.toBeInstanceOf(PasskeyFlowError);
  expect(auth().error).toMatch(/^That passkey didn't work/);
});

describe('signing out', () => {
  test('tells the server once and leaves nothing of the person but their unsent writes', async () => {
    await signIn();
    // One key that must outlive the sign-out, beside private messages and a cached list that must
    // not.
    localStorage.setItem('quenmara.pushPrimed', '1');
    localStorage.setItem('intake_messages_7', 'private');
    await asyncStorageCache.write('pro.queue', makeCacheEntry(['a patient']));
    // Both calls start before either has finished, and together they may cause one request.
    await Promise.all([auth().logout(), auth().logout()]);

    expect(sentTo('POST /auth/logout')).toEqual([expect.objectContaining({ token: 'a-1' })]);
    // Here is no finger to open it: not even the password stays for a later sign-in.
    expect(localStorageEntries()).toEqual({ 'quenmara.pushPrimed': '1' });
    expect(await biometricStorage.hasVaultSession()).toBe(false);
    await restart();
    expect(auth()).toMatchObject({ status: 'unauthenticated', user: null });
  });

  describe('on a phone that gets alerts', () => {
    const END = 'DELETE /notifications/token';
    // The tokens behind the two calls that end alerts and session, in the order sent. A repeated
    // call shows up as a further token.
    const told = () =>
      requests.filter(({ call }) => [END, 'POST /auth/logout'].includes(call)).map(({ token }) => token);
    beforeEach(async () => {
      jest.spyOn(devicePush, 'getToken').mockResolvedValue('phone');
      await signIn();
      await registerForPush({ bundleId: APP_ID });
    });

    test('renews an expired token once, so that alerts and session end', async () => {
      // Refuses whatever doesn't carry 'a-2', so a call succeeds after the renewal and not before.
      const onlyFresh = (): Answer => (requests.at(-1)?.token === 'a-2' ? [200] : [401, {}]);
      Object.assign(answers, { [END]: onlyFresh, 'POST /auth/logout': onlyFresh });
      answers['POST /auth/refresh'] = () => data({ tokens: pair('2') });
      await auth().logout();
      // Two calls, one after the other, are each refused under 'a-1' and repeated under 'a-2'.
      // With a single refresh, the second has to reuse the pair that the first obtained.
      expect(told()).toEqual(['a-1', 'a-2', 'a-1', 'a-2']);
      expect(sentTo('POST /auth/refresh')).toHaveLength(1);
      expect(auth().accessToken).toBeNull();
    });

    test('ends them with the pair of a renewal that was still under way', async () => {
      let answer = (_answer: [number, object]) => {};
      const onlyFresh = (): Answer => (requests.at(-1)?.token === 'a-late' ? [200] : [401, {}]);
      Object.assign(answers, { 'GET /queue': onlyFresh, [END]: onlyFresh, 'POST /auth/logout': onlyFresh });
      answers['POST /auth/refresh'] = () => new Promise((done) => (answer = done));
      // Its 401 starts the renewal that `logout` then finds under way. How the request itself ends
      // is of no interest, hence the empty catch.
      apiClient.get('/queue').catch(() => {});
      await settle();
      const left = auth().logout();
      await settle();
      answer([200, { data: { tokens: pair('late') } }]);
      await left;
      expect(told()).toEqual(['a-1', 'a-late', 'a-1', 'a-late']);
      expect(sentTo('POST /auth/refresh')).toHaveLength(1);
      // The late pair serves to end alerts and session, yet must not find its way back into the
      // store.
      expect(auth()).toMatchObject({ status: 'unauthenticated', accessToken: null });
    });

    test('ends them when the network is back, though the token has expired by then', async () => {
      answers[END] = () => Promise.reject(new Error('No network'));
      await auth().logout();
      const onlyFresh = (): Answer => (requests.at(-1)?.token === 'a-2' ? [200] : [401, {}]);
      Object.assign(answers, { [END]: onlyFresh, 'POST /auth/logout': onlyFresh });
      // When the network first returns, the refresh still fails, so the work can't be finished and
      // must be kept for the next return, where it succeeds.
      answers['POST /auth/refresh'] = () => Promise.reject(new Error('Still none'));
      netStatus.set(false);
      netStatus.set(true);
      await settle();
      answers['POST /auth/refresh'] = () => data({ tokens: pair('2') });
      requests = [];
      netStatus.set(false);
      netStatus.set(true);
      await settle();
      expect(told()).toEqual(['a-1', 'a-2', 'a-1', 'a-2']);
    });

    test('without a network ends them when there is one again, even after a restart', async () => {
      answers[END] = () => Promise.reject(new Error('No network'));
      await auth().logout();
      delete answers[END];
      requests = [];
      await restart();
      expect(told()).toEqual(['a-1', 'a-1']);
      // `requests` isn't emptied between the two restarts, so a length that stays at 2 shows that
      // finished work isn't done again.
      await restart();
      expect(told()).toHaveLength(2);
    });

    test.each(['at once', 'at a closed gate'])('ends those of a former run of the app %s', async (when) => {
      await unregisterPush();
      await restart();
      if (when === 'at a closed gate') {
        // The gate reads as closed for one question and then answers as usual; the later sign-out
        // must end the alerts all the same.
        jest.spyOn(apiClient, 'isGateLatched').mockReturnValueOnce(true);
        await registerForPush({ bundleId: APP_ID });
      }
      requests = [];
      await auth().logout();
      expect(told()).toEqual(['a-1', 'a-1']);
    });

    test('ends them on the phone itself where the server refuses to', async () => {
      const drop = jest.spyOn(devicePush, 'dropToken');
      // Neither the token nor a renewal of it is accepted, so the server won't end the alerts and
      // the device has to drop its own push token.
      answers[END] = () => [401, {}];
      answers['POST /auth/refresh'] = () => [401, {}];
      await auth().logout();
      expect(drop).toHaveBeenCalledTimes(1);
    });

    test('leaves the next person’s alerts alone', async () => {
      answers[END] = () => Promise.reject(new Error('No network'));
      await auth().logout();
      delete answers[END];
      await signIn(doctor, '2');
      // Both people register the same device token, 'phone'. Carrying out the nurse's overdue
      // removal now would silence the doctor, so it must lapse.
      await registerForPush({ bundleId: APP_ID });
      requests = [];
      netStatus.set(false);
      netStatus.set(true);
      await restart();
      expect(told()).toEqual([]);
    });
  });

  test('ends the next session too, though the server never answered for the former', async () => {
    await signIn();
    let answer = (_answer: [number]) => {};
    answers['POST /auth/logout'] = () => new Promise((done) => (answer = done));
    const former = auth().logout();
    await signIn(doctor, '2');
    delete answers['POST /auth/logout'];
    // The first sign-out still hangs at this point. The second must not simply join it, or 'a-2'
    // would never be reported to the server.
    await auth().logout();
    answer([200]);
    await former;
    expect(auth()).toMatchObject({ status: 'unauthenticated', accessToken: null });
    expect(sentTo('POST /auth/logout').map(({ token }) => token)).toEqual(['a-1', 'a-2']);
  });

  test.each<[string, string]>([
    ['PRACTITIONER_INACTIVE', 'Your practitioner identity is inactive. Contact your organization administrator.'],
    ['ANYTHING', 'Your secure session ended. Please sign in again.'],
  ])('happens by itself when the server ends the session: %s', async (code, error) => {
    await signIn();
    // Request and refresh are both refused, which leaves no way to go on. The code picks the
    // words, and an unknown one falls back to the general sentence.
    answers['GET /queue'] = () => [401, { message: 'No', code }];
    answers['POST /auth/refresh'] = () => [401, { message: 'No', code }];
    await expect(apiClient.get('/queue')).rejects.toThrow();
    expect(auth()).toMatchObject({ status: 'unauthenticated', error });
  });
});

describe('answers that come too late', () => {
  test('a renewed token never outlives the sign-out', async () => {
    await signIn();
    let answer = (_answer: [number, object]) => {};
    answers['GET /queue'] = () => [401, {}];
    answers['POST /auth/refresh'] = () => new Promise((done) => (answer = done));
    // The catch is attached at once, because the poll may fail while the test is waiting for
    // something else.
    const poll = apiClient.get('/queue').catch(() => {});
    await settle();
    await auth().logout();
    answer([200, { data: { tokens: pair('late') } }]);
    await poll;
    // The restart reads storage again, so a late pair written there would show even if the store
    // itself had stayed empty.
    await restart();
    expect(auth().status).toBe('unauthenticated');
  });

  test('a former person’s record never covers the next one’s', async () => {
    await signIn();
    let answer = (_answer: [number, object]) => {};
    answers['GET /auth/me'] = () => new Promise((done) => (answer = done));
    const late = auth().refreshMe();
    await settle();
    await auth().applyTokens(pair('2'), doctor);
    answer([200, { data: nurse }]);
    await late;
    expect(auth().user).toEqual(doctor);
    // Storage is checked as well as state: a late record that was written there would bring the
    // nurse back at the next start.
    expect(localStorage.getItem('quenmara.profile')).toContain('u2');
  });

  // The columns are the title, the way in, the call whose answer is held back and its status.
  describe.each<[string, () => Promise<unknown>, string, number]>([
    ['a password', () => auth().login('doctor@x.example', 'secret'), 'POST /auth/login', 200],
    ['a refused password', () => auth().login('doctor@x.example', 'secret'), 'POST /auth/login', 401],
    ['a password with a second step', () => auth().login('doctor@x.example', 'secret'), 'POST /auth/login', 202],
    ['a passkey', () => auth().signInWithPasskey(), 'POST /passkeys/authentication/verify', 200],
    ['an activation', () => auth().onWayIn(apiClient.post('/activate')), 'POST /activate', 200],
  ])('%s', (_, enter, call, status) => {
    let answer = (_answer: [number, object]) => {};
    // 202 selects a challenge, other rows carry tokens. The refused password gets tokens too, but
    // its status makes it a failure.
    const content = status === 202 ? { mfaRequired: true, mfaToken: 'm', user: doctor } : { tokens: pair('late') };
    const late = async () => {
      answer([status, { data: { user: doctor, ...content }, message: 'Wrong password' }]);
      await settle();
    };
    beforeEach(async () => {
      jest.mocked(getPasskeyAssertion).mockResolvedValueOnce({ id: 'key' });
      answers[call] = () => new Promise((done) => (answer = done));
      enter().catch(() => {});
      await settle();
    });

    test('changes nothing for who has signed in since', async () => {
      await auth().applyTokens(pair('2'), nurse);
      await late();
      expect(auth()).toMatchObject({ ...pair('2'), status: 'authenticated', user: nurse, error: null });
      // Matters for the row with a second step, whose late challenge must not open over a session
      // that is already running.
      expect(auth().mfaPending).toBeNull();
    });

    test('changes nothing for who is signing in by now', async () => {
      // The second login overwrites `answer` as soon as its request goes out, so the first
      // resolver has to be put aside before that.
      const first = answer;
      answers['POST /auth/login'] = () => new Promise((done) => (answer = done));
      const second = auth().login('nurse@x.example', 'secret');
      await settle();
      first([status, { data: { user: doctor, ...content } }]);
      await settle();
      // Still 'authenticating': the late answer may neither complete nor fail the attempt that has
      // taken its place.
      expect(auth()).toMatchObject({ status: 'authenticating', accessToken: null, error: null });
      answer([200, { data: { tokens: pair('2'), user: nurse } }]);
      await second;
      expect(auth()).toMatchObject({ ...pair('2'), user: nurse });
    });
  });

  test('the end of a session that is being replaced ends nothing', async () => {
    await signIn();
    answers['GET /queue'] = () => [401, {}];
    answers['POST /auth/refresh'] = () => [401, { code: 'SESSION_REVOKED' }];
    const poll = apiClient.get('/queue').catch(() => {});
    // Not awaited yet, so the replacement begins while the poll is on its way. The revoked refresh
    // then concerns the old pair and must not end the new session.
    const replaced = auth().applyTokens(pair('2'), { ...nurse, facilityId: 'f2' });
    await Promise.all([poll, replaced]);
    expect(auth()).toMatchObject({ ...pair('2'), status: 'authenticated' });
  });
});

/**
 * `as const` keeps the literal types of the fixed fields; the payload is spread in apart from it
 * and so stays an ordinary object.
 */
const vitals = {
  ...({ type: 'admission_vitals', method: 'POST', endpoint: '/vitals', label: 'Vitals' } as const),
  ...{ payload: { pulse: 80 }, prefix: 'vitals' },
};

test('unsent writes wait for their owner, and go out under no other name', async () => {
  await signIn();
  await syncQueue.start();
  // Going offline before the write is queued keeps it unsent until after the sign-out.
  syncQueue.setOnline(false);
  await syncQueue.enqueue(vitals);
  await auth().logout();
  syncQueue.setOnline(true);

  await signIn(doctor, '2');
  await syncQueue.start();
  // A minute of fake time gives timed retries their chance, so a write that would go out late
  // under the doctor's name is caught as well.
  await settle(60_000);
  expect([sentTo('POST /vitals'), syncQueue.getState().actions]).toEqual([[], []]);

  await auth().applyTokens(pair('3'), nurse);
  await settle();
  // The token is new but the person is the same: the write belongs to the nurse, not to the
  // session in which it was made.
  expect(sentTo('POST /vitals')).toEqual([expect.objectContaining({ token: 'a-3' })]);
});

test('a write whose token is being renewed at a sign-out waits too', async () => {
  await signIn();
  await syncQueue.start();
  let renew = (_answer: [number, object]) => {};
  answers['POST /vitals'] = () => [401, { message: 'Token expired' }];
  answers['POST /auth/refresh'] = () => new Promise((done) => (renew = done));
  await syncQueue.enqueue(vitals);
  await settle();
  await auth().logout();
  await signIn(doctor, '2');
  // The nurse's renewed pair arrives while the doctor is signed in. It may neither replace the
  // doctor's tokens nor carry the waiting write out.
  renew([200, { data: { tokens: pair('late') } }]);
  await syncQueue.start();
  await settle(60_000);
  expect(auth()).toMatchObject(pair('2'));

  // Without its scripted 401 the call now gets the default 200, so the write can go through once
  // its owner is back.
  delete answers['POST /vitals'];
  await auth().logout();
  await signIn(nurse, '3');
  await syncQueue.start();
  await settle(60_000);
  // Refused once under 'a-1' and accepted under 'a-3'; an 'a-2' or 'a-late' in between would mean
  // it went out in the wrong session.
  expect(sentTo('POST /vitals').map(({ token }) => token)).toEqual(['a-1', 'a-3']);
});

test('what was read at a facility is gone under an appointment that has none', async () => {
  await signIn();
  await asyncStorageCache.write('queue', makeCacheEntry(['Ada']));
  // The person stays while the facility goes from 'f1' to none, and that alone has to empty the
  // cache.
  await auth().applyTokens(pair('2'), { ...nurse, facilityId: undefined });
  await settle();
  expect(await asyncStorageCache.read('queue')).toBeFalsy();
});

describe('in a second tab of the browser', () => {
  // This tab still holds 'a-1' in memory, and the server refuses both that token and its refresh.
  // The tests then write to storage directly, as another tab would.
  const expireFirst = () => {
    answers['GET /queue'] = () => (requests.at(-1)?.token === 'a-1' ? [401, {}] : data({}));
    answers['POST /auth/refresh'] = () => [401, { code: 'TOKEN_REUSED' }];
  };

  test('a session that the first one has renewed goes on', async () => {
    await signIn();
    expireFirst();
    await tokenStorage.setTokens('a-2', pair('2').refreshToken);
    await apiClient.get('/queue');
    expect(auth()).toMatchObject({ ...pair('2'), status: 'authenticated' });
    // The pair found in storage is enough; spending a refresh token that the other tab has already
    // used would have failed.
    expect(sentTo('POST /auth/refresh')).toHaveLength(0);
  });

  test('nobody becomes who has signed in in the first one', async () => {
    await signIn();
    expireFirst();
    await tokenStorage.setTokens('a-2', pair('2').refreshToken);
    await profileStorage.set(doctor);
    await apiClient.get('/queue').catch(() => {});
    // Taking over the stored tokens would turn the nurse's tab into the doctor's, so the session
    // has to end instead.
    expect(auth()).toMatchObject({ status: 'unauthenticated', user: null });
  });

  test('an appointment that was chosen in the first one holds here, and nothing is repeated under it', async () => {
    await signIn();
    expireFirst();
    answers['POST /vitals'] = () => (requests.at(-1)?.token === 'a-1' ? [401, {}] : [200]);
    await tokenStorage.setTokens('a-2', pair('2').refreshToken);
    await profileStorage.set({ ...nurse, facilityId: 'f2' });
    // 'a-2' would be accepted, but it belongs to facility 'f2' while the write was made at 'f1'.
    // The request therefore fails, and the count below stays at one.
    await expect(apiClient.post('/vitals', {})).rejects.toMatchObject({ passing: true });
    expect(sentTo('POST /vitals')).toHaveLength(1);
    expect(auth()).toMatchObject({ ...pair('2'), user: { facilityId: 'f2' } });
    expect(await profileStorage.get()).toMatchObject({ facilityId: 'f2' });
  });

  test('whoever signs in ends the session of another person in the first one', async () => {
    await profileStorage.set(doctor);
    // The removal itself has to be watched, because the nurse's own record is then written under
    // the same key and hides it from a look at the end state.
    const removed = jest.spyOn(localStorage, 'removeItem');
    await signIn();
    expect(removed).toHaveBeenCalledWith('quenmara.profile');
    removed.mockRestore();
  });
});

describe('an app that ends halfway', () => {
  test('through a takeover never has one person’s record beside the other’s tokens', async () => {
    await signIn();
    // Runs at the moment the new tokens are due: by then the former record must be gone, so that
    // stopping here can't mix two people. The check below proves that this ran.
    const seen = jest.spyOn(tokenStorage, 'setTokens').mockImplementationOnce(async () => {
      expect(localStorage.getItem('quenmara.profile')).toBeNull();
    });
    await auth().applyTokens(pair('2'), doctor);
    expect(seen).toHaveBeenCalled();
  });

  test('through a sign-out leaves nothing for who starts it next', async () => {
    // Remains without any tokens, as a sign-out that stopped halfway may leave them. The next
    // start has to clear them although it finds no session.
    localStorage.setItem('quenmara.cache.pro.queue', JSON.stringify(makeCacheEntry(['a patient'])));
    localStorage.setItem('quenmara.environmentOverride', 'sandbox');
    localStorage.setItem('intake_messages_7', 'private');
    await restart();
    expect(localStorageEntries()).toEqual({});
  });
});

describe('sandbox and live', () => {
  const admin: SessionUser = { ...nurse, role: 'hospital_admin' };
  const place = ({ effectiveEnvironment, isSandbox, environmentOverride }: AuthState) => [
    effectiveEnvironment,
    isSandbox,
    environmentOverride,
  ];

  test('who may switch does so for every later request and the next start, with an empty cache', async () => {
    await signIn(admin);
    await asyncStorageCache.write('pro.queue', makeCacheEntry(['a live patient']));
    await auth().setSandboxMode(true);
    expect(await asyncStorageCache.read('pro.queue')).toBeUndefined();
    await apiClient.get('/queue');
    // `mode` is the X-Environment-Mode header, so the choice must reach the request and not just
    // the store.
    expect(sentTo('GET /queue')).toEqual([expect.objectContaining({ mode: 'sandbox' })]);
    await restart();
    expect(place(auth())).toEqual(['sandbox', true, 'sandbox']);
  });

  test('who may not stays, whatever is stored', async () => {
    await signIn(nurse);
    await auth().setSandboxMode(true);
    // Written past the store's own check, to show that a stored choice counts for nothing in a
    // role that may not switch.
    localStorage.setItem('quenmara.environmentOverride', 'sandbox');
    await restart();
    expect(place(auth())).toEqual(['live', false, null]);
    // Unlike a choice by the user, this moves the nurse to the sandbox and leaves the override
    // null; for the patient below it has no effect.
    auth().setEffectiveEnvironment('sandbox');
    expect(place(auth())).toEqual(['sandbox', true, null]);
    await auth().applyTokens(pair('2'), { ...nurse, role: 'patient' });
    auth().setEffectiveEnvironment('sandbox');
    expect(place(auth())).toEqual(['live', false, null]);
  });

  test('who takes over inherits no choice, and is told apart by all that follows the session', async () => {
    await signIn(admin);
    await auth().setSandboxMode(true);
    const seen: unknown[] = [];
    // Notes every change of state, since a direct step from one person to the other would be
    // missed by whoever watches the status alone.
    const stop = useAuthStore.subscribe(({ status, user }) => seen.push([status, user?.userId]));
    await auth().applyTokens(pair('2'), { ...admin, userId: 'u2' });
    stop();
    expect(seen).toEqual([
      ['unauthenticated', undefined],
      ['authenticated', 'u2'],
    ]);
    expect(place(auth())).toEqual(['live', false, null]);
    await restart();
    expect(place(auth())).toEqual(['live', false, null]);
  });

  test('the sandbox that an appointment has ended is not back after a restart', async () => {
    await signIn(admin);
    await auth().setSandboxMode(true);
    await auth().applyTokens(pair('2'), nurse);
    // The right to switch is back, but the earlier choice must not be: it ended with the role that
    // lost it, in storage too.
    await auth().applyTokens(pair('3'), admin);
    expect(place(auth())).toEqual(['live', false, null]);
    await restart();
    expect(place(auth())).toEqual(['live', false, null]);
  });

  test('a record that brings no news leaves the person where the server says they are', async () => {
    await signIn();
    auth().setEffectiveEnvironment('sandbox');
    answers['GET /auth/me'] = () => data({ ...nurse, name: 'Ada' });
    await auth().refreshMe();
    expect(auth()).toMatchObject({ user: { name: 'Ada' }, effectiveEnvironment: 'sandbox', isSandbox: true });
    answers['GET /auth/me'] = () => data({ ...nurse, is_sandbox: true });
    await auth().refreshMe();
    // The flag was true in the former record and is absent now, which is news and leads back to
    // live. In the first refresh it was absent before and after, so nothing moved.
    answers['GET /auth/me'] = () => data(nurse);
    await auth().refreshMe();
    expect(place(auth())).toEqual(['live', false, null]);
  });

  test('new tokens for the same person and place start no screen over', async () => {
    await signIn({ ...nurse, facilityId: undefined });
    auth().setEffectiveEnvironment('sandbox');
    const scope = scopeOf(auth());
    // No facility is undefined at sign-in and null in the new record. Both must give the same
    // scope, or whatever is keyed by it would start over.
    await auth().applyTokens(pair('2'), readSessionUser({ ...nurse, facilityId: null }));
    expect(scopeOf(auth())).toBe(scope);
  });

  test('a store goes live only when the server agrees', async () => {
    await signIn({ ...nurse, role: 'pharmacy_admin', is_sandbox: true });
    answers['POST /pos/environment/go-live'] = () => [409, { message: 'Not yet' }];
    await expect(auth().goLiveStore()).rejects.toThrow('Not yet');
    expect(place(auth())).toEqual(['sandbox', true, null]);
    delete answers['POST /pos/environment/go-live'];
    await auth().goLiveStore();
    // The refused attempt and the accepted one both name the facility; the state changes after the
    // second alone.
    expect(sentTo('POST /pos/environment/go-live').map(({ body }) => body)).toEqual(
      Array(2).fill({ facilityId: 'f1' }),
    );
    expect(place(auth())).toEqual(['live', false, 'live']);
  });
});

/**
 * Takes in the whole storage, so a key nobody thought of fails the comparison too. Being defined
 * last does no harm, as the tests run after the module has loaded.
 */
const localStorageEntries = () =>
  Object.fromEntries(
    Array.from({ length: localStorage.length }, (_, index) => {
      const key = localStorage.key(index) ?? '';
      return [key, localStorage.getItem(key)];
    }),
  );
