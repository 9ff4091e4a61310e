import { apiClient, type ApiRequestOptions } from '@/core/api/client';
import { getErrorMessage, hasStatus, isAmbiguousApiFailure } from '@/core/api/errors';
import { netStatus } from '@/core/api/netStatus';
import { singleFlight } from '@/core/api/singleFlight';
import { fieldsOf, text } from '@/core/base/readers';
import { onForegroundChange } from '@/platform/foreground';
import { devicePush, type PushPermission } from '@/platform/push';
import { storedRecord, storedText } from '@/core/base/stored';

/** By which the server tells this app's devices from those of its siblings. */
export const APP_ID = 'com.quenmara.pro';

export interface PushRegistrationState {
  status: 'idle' | 'gated' | 'denied' | 'no_token' | 'registered' | 'failed';
  token: string | null;
  lastError: string | null;
  /** Requests sent since the last unregistration. */
  attempts: number;
}

export interface PushOptions {
  /** The app's identifier. */
  bundleId: string;
}

export const ANDROID_DEFAULT_CHANNEL_ID = 'quenmara_default';
export const ANDROID_LIFE_SAFETY_CHANNEL_ID = 'quenmara_life_safety';

const WAITS_BEFORE_ATTEMPTS = [0, 1_000, 4_000];

const idle: PushRegistrationState = { status: 'idle', token: null, lastError: null, attempts: 0 };

/** One person's stay at this device, from the first registration to the unregistration. */
interface Stay {
  options?: PushOptions;
  /** What the server has to forget at its end, whether this run of the app has registered it or a former one. */
  token?: string;
  isOver?: boolean;
  /** With which a registration that ends too late is taken back. */
  accessToken?: string | null;
}

/** Gives another access token for one that has expired, or fails. */
type Renew = () => Promise<string>;

let state = idle;
let stay: Stay = {};
let isListening = false;

export const getPushRegistrationState = (): PushRegistrationState => ({ ...state });

export const getPushPermission = (): Promise<PushPermission> =>
  devicePush.getPermission().catch(() => ({ granted: false, canAskAgain: false }));

/** Asks the system only when it may still be asked, and `askFirst` agrees. */
export async function ensurePushPermission(askFirst?: () => Promise<boolean>): Promise<boolean> {
  try {
    const { granted, canAskAgain } = await devicePush.getPermission();
    if (granted || !canAskAgain) return granted;
    if (askFirst && !(await askFirst())) return false;
    return (await devicePush.askPermission()).granted;
  } catch {
    return false;
  }
}

/** Has this phone get the signed-in person's alerts. Tried again on each return to the app until it works. */
export async function registerForPush(options: PushOptions): Promise<string | null> {
  stay.options = options;
  // From now on the phone's alerts are this person's: nobody else's are left to end.
  void unsent.remove();
  listen();
  return register();
}

export async function ensureAndRegisterPush(options: PushOptions, askFirst?: () => Promise<boolean>): Promise<boolean> {
  if (!(await ensurePushPermission(askFirst))) return false;
  await registerForPush(options);
  return true;
}

/**
 * Ends the person's alerts on this phone; yields false while the server has yet to hear of it. `accessToken` is theirs,
 * for who unregisters when the session has ended or is about to, and `renew` gives another where it has expired.
 */
export async function unregisterPush(accessToken?: string | null, renew?: Renew): Promise<boolean> {
  const own = stay;
  const isAsking = own.options && state.status === 'idle';
  Object.assign(own, { isOver: true, accessToken });
  stay = {};
  state = idle;
  register.forget();
  // Who leaves at the start, or at a closed gate, has asked for alerts in a former run of the app.
  const token = own.token ?? (accessToken && !isAsking ? await tokenOfPhone() : undefined);
  return !token || takeBack(token, accessToken, renew);
}

const tokenOfPhone = async () =>
  (await getPushPermission()).granted ? text(await devicePush.getToken().catch(() => undefined)) : undefined;

/** Ends the session of who has left. */
export const endSession = (accessToken: string, renew?: Renew): Promise<unknown> =>
  asLeaver(accessToken, renew, (options) => apiClient.post('/auth/logout', undefined, options)).catch(() => {});

/** For a start with nobody signed in: the alerts of whoever left without a network end as soon as there is one. */
export function endFormerAlerts(): void {
  listen();
  void sayUnsent();
}

export async function sendTestPush(): Promise<{ ok: boolean; message: string }> {
  try {
    const answer = await apiClient.post('/notifications/test-push', {});
    return { ok: true, message: text(fieldsOf(answer).message) ?? 'Test notification sent.' };
  } catch (failure) {
    return { ok: false, message: getErrorMessage(failure, 'Could not send a test notification.') };
  }
}

const primed = storedText('quenmara.pushPrimed');

export const hasSeenPushPrime = async (): Promise<boolean> => (await primed.get()) === '1';
export const markPushPrimeSeen = (): Promise<void> => primed.set('1');

export async function configureNotificationChannels(): Promise<void> {
  try {
    await devicePush.createChannel({
      id: ANDROID_DEFAULT_CHANNEL_ID,
      name: 'Quenmara alerts',
      description: 'Consultations, queue updates, prescriptions and account security.',
      vibration: [0, 250, 250, 250],
      bypassesDoNotDisturb: false,
    });
    await devicePush.createChannel({
      id: ANDROID_LIFE_SAFETY_CHANNEL_ID,
      name: 'Urgent patient safety alerts',
      description: 'Patient emergencies and critical escalations that need someone now.',
      vibration: [0, 500, 250, 500, 250, 500],
      bypassesDoNotDisturb: true,
    });
  } catch {
    // without them the system uses its own
  }
}

export function configureNotificationHandler(): void {
  devicePush.presentQuietly().catch(() => {});
  void configureNotificationChannels();
}

function listen(): void {
  if (isListening) return;
  isListening = true;
  onForegroundChange((inForeground) => {
    if (!inForeground) return;
    retry();
    void sayUnsent();
  });
  netStatus.subscribe(({ online }) => void (online && sayUnsent()));
  apiClient.onGateCleared(retry);
}

function retry(): void {
  if (stay.options && state.status !== 'registered') void registerForPush(stay.options);
}

const register = singleFlight(async () => {
  const own = stay;
  const { bundleId } = own.options ?? {};
  const end = (status: PushRegistrationState['status'], changes?: Partial<PushRegistrationState>) => {
    if (own.isOver) return null;
    state = { ...state, status, token: null, ...changes };
    return state.token;
  };
  if (apiClient.isGateLatched()) return end('gated');

  if (!(await getPushPermission()).granted) return end('denied');
  let lastError: string | null = null;
  try {
    const token = text(await devicePush.getToken());
    if (!token) return end('no_token');
    own.token = token;
    if (own.isOver) await takeBack(token, own.accessToken);

    for (const wait of WAITS_BEFORE_ATTEMPTS) {
      if (wait) await new Promise((done) => setTimeout(done, wait));
      if (own.isOver) return null;
      state = { ...state, attempts: state.attempts + 1 };
      try {
        const phone = { token, platform: 'android', bundleId };
        // What a former try has registered may have been taken back since, by a sign-out.
        await apiClient.post('/notifications/token', phone, { hold: false, isHarmless: true });
        // The person may have left while the server was being told.
        if (own.isOver) await takeBack(token, own.accessToken);
        return end('registered', { token, lastError: null });
      } catch (failure) {
        if (apiClient.isGateLatched()) return end('gated');
        lastError = getErrorMessage(failure);
      }
    }
  } catch (failure) {
    lastError = getErrorMessage(failure);
  }
  return end('failed', { lastError });
});

const takeBack = async (token: string, accessToken?: string | null, renew?: Renew): Promise<boolean> => {
  const isTold = await endAlerts(token, accessToken, renew);
  // The next person's alerts go by the same token, and may have ended with it just now.
  if (stay.token === token) {
    state = { ...state, status: 'idle' };
    register.forget();
    retry();
  }
  return isTold;
};

/** The removal that the server has yet to answer. It outlives the app, but not the next sign-in. */
const unsent = storedRecord('quenmara.unsentAlertsEnd', readUnsent, { secure: true });

function readUnsent(kept: unknown) {
  const fields = fieldsOf(kept);
  const [token, accessToken] = [text(fields.token), text(fields.accessToken)];
  return token && accessToken ? { token, accessToken } : undefined;
}

/** Whose token may have expired by the time of the next try; known as long as the app runs. */
let renewUnsent: Renew | undefined;

/** Yields false when no answer came. */
async function endAlerts(token: string, accessToken?: string | null, renew?: Renew): Promise<boolean> {
  try {
    await asLeaver(accessToken ?? undefined, renew, async (options) => {
      if (options.bearerToken && !stay.options) {
        renewUnsent = renew;
        await unsent.set({ token, accessToken: options.bearerToken });
      }
      await apiClient.del('/notifications/token', { token }, options);
    });
  } catch (failure) {
    if (isAmbiguousApiFailure(failure)) return false;
    // A server that won't hear of it goes on sending, as after a session that has expired meanwhile.
    if (!stay.options) await devicePush.dropToken().catch(() => {});
  }
  await unsent.remove();
  return true;
}

/** Asks in the name of who has left: once more with another token, where theirs has expired. */
async function asLeaver(
  accessToken: string | undefined,
  renew: Renew | undefined,
  ask: (options: ApiRequestOptions) => Promise<unknown>,
): Promise<void> {
  const options = { noRefresh: true, hold: false };
  try {
    await ask({ ...options, bearerToken: accessToken });
  } catch (failure) {
    if (!renew || !hasStatus(failure, 401)) throw failure;
    await ask({ ...options, bearerToken: await renew() });
  }
}

const sayUnsent = singleFlight(async () => {
  const leaver = stay.options ? undefined : await unsent.get();
  const renew = renewUnsent;
  // The session was left open for this.
  if (leaver && (await takeBack(leaver.token, leaver.accessToken, renew))) await endSession(leaver.accessToken, renew);
});
