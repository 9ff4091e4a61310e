import { create } from 'zustand';
import { apiClient, type EnvironmentMode } from '@/core/api/client';
import type { TokenPair } from '@/core/api/renewal';
import { authFailureEmitter } from '@/core/api/emitters';
import { authApi } from '@/core/api/endpoints/auth';
import { sandboxControlApi } from '@/core/api/endpoints/environment';
import { passkeyApi } from '@/core/api/endpoints/passkeys';
import { ApiError, getErrorCode, getErrorMessage } from '@/core/api/errors';
import { singleFlight } from '@/core/api/singleFlight';
import { syncQueue } from '@/core/api/syncQueue';
import { clearReadCache } from '@/core/data/readCache';
import { fieldsOf, text, type Loose } from '@/core/base/readers';
import { labelOf } from '@/core/rules/words';
import { devicePush } from '@/platform/push';
import { hasTabs } from '@/platform/tabs';
import { biometricStorage, dropUselessVault, saveBiometricSession } from './biometricVault';
import {
  canUserSwitchEnvironment,
  isAlwaysLive,
  resolveEffectiveUserEnvironment,
  storedEnvironment,
} from './environment';
import { getPasskeyAssertion, mapPasskeyError, toPasskeyFlowError } from './passkeys';
import { endFormerAlerts, endSession, unregisterPush } from './push';
import { setPostAuthRedirect } from './redirect';
import { readSessionUser, userIdOf, type SessionUser } from './sessionUser';
import { readSignIn, type MfaMethod } from './signIn';
import { profileStorage, tokenStorage } from './storage';
import { removeStored } from '@/core/base/stored';

export interface MfaChallenge {
  email: string;
  mfaToken: string;
  /** Absent when the server named none: an authenticator code then. */
  methods?: MfaMethod[];
}

interface Registration extends Loose {
  email: string;
  password: string;
}

export interface AuthState {
  user: SessionUser | null;
  accessToken: string | null;
  refreshToken: string | null;
  status: 'idle' | 'authenticating' | 'mfa_required' | 'authenticated' | 'unauthenticated';
  /** Whether the stored session has been looked for. */
  hydrated: boolean;
  isSandbox: boolean;
  effectiveEnvironment: EnvironmentMode;
  /** What somebody who may switch has chosen. */
  environmentOverride: EnvironmentMode | null;
  mfaPending: MfaChallenge | null;
  /** For the sign-in screen. */
  error: string | null;

  /** What the server says it works in. */
  setEffectiveEnvironment: (mode: EnvironmentMode) => void;
  setSandboxMode: (on: boolean) => Promise<void>;
  goLiveStore: (facilityId?: string) => Promise<void>;
  graduateAccountToLive: () => Promise<void>;
  requestSandboxAccess: (reason?: string) => Promise<void>;

  hydrate: () => Promise<void>;
  login: (email: string, password: string) => Promise<{ mfaRequired: boolean }>;
  verifyMfa: (code: string) => Promise<void>;
  verifyRecoveryCode: (code: string) => Promise<void>;
  signInWithPasskey: () => Promise<{ cancelled: boolean }>;
  verifyMfaWithPasskey: () => Promise<{ cancelled: boolean }>;
  cancelMfa: () => void;
  register: (registration: Registration) => Promise<void>;
  /**
   * Gives the answer of any way into the app. Once another has begun, or somebody has signed in or out, it fails with
   * `OVERTAKEN` instead, whatever the answer: that is nobody's news any more.
   */
  onWayIn: <Answer>(answer: Promise<Answer>) => Promise<Answer>;
  /** Makes the pair the session: the given person's, else that of who is signed in. */
  applyTokens: (tokens: TokenPair, user?: SessionUser | null) => Promise<void>;
  refreshMe: () => Promise<void>;
  logout: () => Promise<void>;
  setUser: (user: SessionUser) => void;
}

const signedOut = {
  user: null,
  accessToken: null,
  refreshToken: null,
  mfaPending: null,
  isSandbox: false,
  effectiveEnvironment: 'live',
  environmentOverride: null,
} as const;

export const OVERTAKEN = 'SIGN_IN_OVERTAKEN';

const ENDED = {
  STAFF_ROLE_INACTIVE:
    'Your selected facility appointment is no longer active. Sign in to review or switch appointments.',
  PRACTITIONER_INACTIVE: 'Your practitioner identity is inactive. Contact your organization administrator.',
};

/** Who is signed in at this device, and where they work. */
export const useAuthStore = create<AuthState>()((set, get) => {
  /** A new turn begins with each new session and each sign-out: what was asked in a former one changes nothing. */
  let turn = 0;
  const inThisTurn = () => {
    const begun = turn;
    return () => turn === begun;
  };
  /** The pair that is about to become the session. */
  let arriving: TokenPair | undefined;

  /** The way in that was begun last. */
  let latestWayIn: object | undefined;
  const onWayIn = <Answer>(answer: Promise<Answer>) => {
    const own = (latestWayIn = {});
    const isCurrent = inThisTurn();
    return answer.finally(() => {
      if (latestWayIn === own && isCurrent()) return;
      throw new ApiError(409, 'Another sign-in has taken the place of this one.', OVERTAKEN);
    });
  };

  /** The device is written to by one job after the other, so that none undoes a later one. */
  let written = Promise.resolve();
  const inOrder = <Result>(job: () => Promise<Result>) => {
    const done = written.then(job);
    written = done.then(ignore, ignore);
    return done;
  };

  /** Has the device keep what the state holds by then. */
  const keep = () =>
    inOrder(async () => {
      const { accessToken, refreshToken, user, environmentOverride } = get();
      await Promise.all([
        tokenStorage.setTokens(accessToken, refreshToken),
        profileStorage.set(user),
        storedEnvironment.set(environmentOverride),
      ]);
    });
  const keepEnvironment = () => inOrder(() => storedEnvironment.set(get().environmentOverride));

  /** What a sign-out takes off the device beside tokens and record. */
  const clearTraces = () =>
    Promise.all([keepEnvironment(), clearReadCache(), removeStored('intake_messages_'), inOrder(dropUselessVault)]);

  /** Only a record with news moves the person: until then the server's word on where they work stands. */
  const placeAnew = (user: SessionUser | null) => {
    const { status, user: former, environmentOverride, effectiveEnvironment, isSandbox } = get();
    const place = placeOf(user, environmentOverride);
    const isMoved =
      status !== 'authenticated' ||
      facilityOf(user) !== facilityOf(former) ||
      place.effectiveEnvironment !== placeOf(former, environmentOverride).effectiveEnvironment;
    return isMoved ? place : { ...place, effectiveEnvironment, isSandbox };
  };

  const setUser = (user: SessionUser) => {
    set(placeAnew(user));
    return keep();
  };

  const goLive = async (ask: (user: SessionUser) => Promise<unknown>) => {
    const { user } = get();
    if (!user) return;
    const isCurrent = inThisTurn();
    await ask(user);
    const isLive = { is_sandbox: false, isSandbox: false, canAccessSandbox: true, sandboxFeatureDisabled: false };
    if (!isCurrent()) return;
    set(placeOf({ ...get().user, ...isLive }, 'live'));
    await keep();
  };

  /** Signs in with the answer of a first or second step. */
  const enter = async (answer: unknown, otherwise: string) => {
    const { tokens, user } = readSignIn(answer);
    if (!tokens) throw new Error(otherwise);
    await get().applyTokens(tokens, user);
  };

  /** Answers the second step; yields whether it led in. Of a challenge that was dropped meanwhile nothing is heard. */
  const passChallenge = async (challenge: MfaChallenge, proof: Promise<unknown>, otherwise: string) => {
    const isOpen = () => get().mfaPending === challenge;
    const answer = await proof.catch((failure: unknown) => {
      if (isOpen()) throw failure;
    });
    if (!isOpen()) return false;
    await enter(answer, otherwise);
    return true;
  };

  const startChallenge = (): MfaChallenge => {
    const { mfaPending } = get();
    if (!mfaPending) throw new Error('No MFA challenge in progress');
    set({ error: null });
    return mfaPending;
  };

  const reported = async <Result>(run: Promise<Result>, otherwise: string, failed?: Partial<AuthState>) => {
    try {
      return await run;
    } catch (failure) {
      if (getErrorCode(failure) !== OVERTAKEN) set({ ...failed, error: getErrorMessage(failure, otherwise) });
      throw failure;
    }
  };

  /** A prompt that the person closes is no failure. */
  const withPasskey = async (run: Promise<boolean>, failed?: Partial<AuthState>) => {
    try {
      if (await run) apiClient.clearMfaGate();
      return { cancelled: false };
    } catch (failure) {
      if (getErrorCode(failure) === OVERTAKEN) return { cancelled: true };
      const isCancelled = mapPasskeyError(failure) === 'cancelled';
      const shown = toPasskeyFlowError(failure);
      set({ ...failed, error: isCancelled ? null : shown.message });
      if (isCancelled) return { cancelled: true };
      throw shown;
    }
  };

  const login = async (email: string, password: string) => {
    const answer = await onWayIn(authApi.login(email, password));
    const { mfaRequired, mfaToken, mfaMethods: methods, user } = readSignIn(answer);
    if (!mfaRequired) {
      await enter(answer, 'Login returned no tokens');
      const isCurrent = inThisTurn();
      await inOrder(async () => {
        if (isCurrent()) await saveBiometricSession({ email, password });
      });
      return { mfaRequired };
    }
    if (!mfaToken) throw new Error('MFA challenge missing token');
    await onWayIn(inOrder(() => saveBiometricSession({ email, password, user })));
    const { isSandbox, effectiveEnvironment } = placeOf(user ?? null, null);
    set({
      status: 'mfa_required',
      user: user ?? null,
      isSandbox,
      effectiveEnvironment,
      mfaPending: { email, mfaToken, ...(methods && { methods }) },
    });
    return { mfaRequired };
  };

  /** Ends the session for the screens and whatever goes on beside them. */
  const leave = () => {
    turn += 1;
    syncQueue.stop();
    // Where this person meant to go is no business of the next one.
    setPostAuthRedirect(null);
    set({ ...signedOut, status: 'unauthenticated' });
    // Whoever waits for an open gate finds nobody signed in.
    apiClient.clearContractGate();
    apiClient.clearMfaGate();
  };

  // A sign-out in another browser tab has told the server and emptied the device already.
  profileStorage.onRemovedElsewhere(() => {
    if (get().status !== 'authenticated') return;
    leave();
    void clearReadCache();
  });

  const logout = singleFlight(async () => {
    const { accessToken, refreshToken } = get();
    // With the tokens at hand this needs neither the session, which ends here, nor an open gate.
    const told = accessToken && sayGoodbye(accessToken, refreshToken);
    leave();
    await Promise.all([
      keep(),
      inOrder(() => biometricStorage.setSessionLoggedOut(true)),
      clearTraces(),
      devicePush.dismissAll().catch(ignore),
      told,
    ]);
  });

  apiClient.configure({
    getAccessToken: () => get().accessToken,
    getRefreshToken: () => get().refreshToken,
    getIsSandbox: () => get().isSandbox,
    getEnvironmentMode: () => {
      const { user, environmentOverride, isSandbox } = get();
      return isAlwaysLive(user) ? 'live' : (environmentOverride ?? (isSandbox ? 'sandbox' : undefined));
    },
    onEnvironmentChange: (mode) => get().setEffectiveEnvironment(mode),
    getScope: () => scopeOf(get()),
    getNewerTokens: () =>
      inOrder(async () => {
        if (!hasTabs) return undefined;
        const [accessToken, refreshToken, owner] = await Promise.all([
          tokenStorage.getAccessToken(),
          tokenStorage.getRefreshToken(),
          profileStorage.get(),
        ]);
        const { user, refreshToken: own } = get();
        if (!accessToken || !refreshToken || refreshToken === own || userIdOf(owner) !== userIdOf(user))
          return undefined;
        // The appointment that was chosen there comes along with its tokens.
        if (owner && facilityOf(owner) !== facilityOf(user)) set(placeAnew(owner));
        return { accessToken, refreshToken };
      }),
    onTokensRefreshed: (tokens) => {
      set({ accessToken: tokens.accessToken, refreshToken: tokens.refreshToken || null });
      const kept = keep();
      const isCurrent = inThisTurn();
      void inOrder(async () => {
        if (isCurrent()) await biometricStorage.setVaultTokens(tokens);
      });
      return kept;
    },
    onAuthFailure: (reason) => {
      // Nobody is signed in, or the session that ended is being replaced.
      if (!get().accessToken || arriving) return;
      authFailureEmitter.emit(reason);
      set({ error: labelOf(ENDED, reason, 'Your secure session ended. Please sign in again.') });
      void get().logout();
    },
  });

  return {
    ...signedOut,
    status: 'idle',
    hydrated: false,
    error: null,

    setEffectiveEnvironment: (mode) => {
      const { user, effectiveEnvironment } = get();
      if (isAlwaysLive(user)) set(placeOf(user, null));
      else if (mode !== effectiveEnvironment) set({ effectiveEnvironment: mode, isSandbox: mode === 'sandbox' });
    },
    setSandboxMode: async (on) => {
      const { user } = get();
      if (!user) return;
      set(placeOf(user, on ? 'sandbox' : 'live'));
      await keepEnvironment();
    },
    goLiveStore: (facilityId) => goLive((user) => sandboxControlApi.goLiveStore(facilityId || user.facilityId)),
    graduateAccountToLive: () => goLive(() => sandboxControlApi.setAccountEnvironment('live')),
    requestSandboxAccess: async (reason) => {
      if (!get().user) return;
      const isCurrent = inThisTurn();
      await sandboxControlApi.requestSandboxAccess(reason);
      if (isCurrent()) await setUser({ ...get().user, sandboxAccessRequested: true });
    },

    hydrate: async () => {
      const { status } = get();
      const [accessToken, refreshToken, user, override] = await Promise.all([
        tokenStorage.getAccessToken(),
        tokenStorage.getRefreshToken(),
        profileStorage.get(),
        storedEnvironment.get(),
      ]);
      if (get().status !== status) {
        // Somebody was quicker to sign in.
        set({ hydrated: true });
      } else if (accessToken && refreshToken) {
        const place = placeOf(user ?? null, override);
        set({ accessToken, refreshToken, ...place, status: 'authenticated', hydrated: true });
        void get().refreshMe();
      } else {
        set({ ...signedOut, status: 'unauthenticated', hydrated: true });
        // The app may have ended in the middle of a sign-out.
        void clearTraces();
        endFormerAlerts();
      }
    },

    login: (email, password) => {
      set({ status: 'authenticating', error: null });
      return reported(login(email, password), 'Login failed', { status: 'unauthenticated' });
    },
    register: (registration) => {
      set({ status: 'authenticating', error: null });
      const run = async () => {
        await onWayIn(authApi.register(registration));
        await get().login(registration.email, registration.password);
      };
      return reported(run(), 'Registration failed', { status: 'unauthenticated' });
    },
    verifyMfa: async (code) => {
      const challenge = startChallenge();
      const proof = authApi.passMfa(challenge.mfaToken, code);
      await reported(passChallenge(challenge, proof, 'MFA verification returned no tokens'), 'Verification failed');
    },
    verifyRecoveryCode: async (code) => {
      const challenge = startChallenge();
      const proof = authApi.recoverMfa(challenge.mfaToken, code);
      await reported(
        passChallenge(challenge, proof, 'Recovery verification returned no tokens'),
        'Verification failed',
      );
    },
    signInWithPasskey: () => {
      set({ status: 'authenticating', error: null });
      const run = async () => {
        await enter(await onWayIn(provePasskey()), 'Passkey sign-in returned no tokens');
        return true;
      };
      return withPasskey(run(), { status: 'unauthenticated' });
    },
    verifyMfaWithPasskey: async () => {
      const challenge = startChallenge();
      const proof = provePasskey(challenge.mfaToken);
      return withPasskey(passChallenge(challenge, proof, 'Passkey verification returned no tokens'));
    },
    onWayIn,
    cancelMfa: () => {
      // Whoever has just passed the second step may still see its way back.
      if (get().status !== 'authenticated') set({ ...signedOut, status: 'unauthenticated', error: null });
    },

    applyTokens: async (tokens, given) => {
      turn += 1;
      const isCurrent = inThisTurn();
      arriving = tokens;
      await inOrder(async () => {
        if (!isCurrent()) return;
        const user = given ?? get().user;
        const isTakeover = get().accessToken !== null && userIdOf(get().user) !== userIdOf(user);
        const owner = await profileStorage.get();
        // Should the app end here, one person's record never names the owner of the other's tokens. And whoever is
        // signed in in another tab is out now: their next renewal would take the place of this session.
        if (isTakeover || (owner && userIdOf(owner) !== userIdOf(user))) await profileStorage.clear();
        // Whoever sees the new session finds it on the device already.
        await tokenStorage.setTokens(tokens.accessToken, tokens.refreshToken || null);
        if (given) await profileStorage.set(given);
        const email = user?.email ?? get().mfaPending?.email;
        await saveBiometricSession({ email, tokens, user: user ?? undefined }).catch(ignore);
        if (!isCurrent()) return;

        if (isTakeover) {
          // All that goes on beside the screens ends for the one person before it begins for the other.
          void unregisterPush(get().accessToken);
          set({ ...signedOut, status: 'unauthenticated' });
          void clearTraces();
        }
        // What was asked up to here was asked with the former tokens.
        turn += 1;
        logout.forget();
        set({
          accessToken: tokens.accessToken,
          refreshToken: tokens.refreshToken || null,
          ...placeAnew(user),
          status: 'authenticated',
          mfaPending: null,
          error: null,
        });
        // A choice that this person may not make ends here, not with the next start.
        await storedEnvironment.set(get().environmentOverride);
      }).finally(() => {
        if (arriving === tokens) arriving = undefined;
      });
    },
    refreshMe: async () => {
      const isCurrent = inThisTurn();
      const user = readSessionUser(await authApi.me().catch(ignore));
      if (user && isCurrent()) await setUser(user);
    },
    logout,
    setUser: (user) => void setUser(user),
  };
});

export const useIsSignedIn = () => useAuthStore(({ status }) => status === 'authenticated');

/** Whom, where and in which environment: what is shown for one scope is not for another. Nothing when signed out. */
export const scopeOf = ({ status, user, effectiveEnvironment }: AuthState): string | undefined =>
  status === 'authenticated' ? `${userIdOf(user)}:${facilityOf(user)}:${effectiveEnvironment}` : undefined;

/** Who is signed in, or else was last since the app began: the alerts on this phone are theirs. */
export const latestPerson = (): string | undefined => latest;
let latest: string | undefined;

/** The same store, for code outside screens. */
export const authStore: Pick<typeof useAuthStore, 'getState' | 'subscribe'> = useAuthStore;

/**
 * Goes on with fresh tokens that a call has brought the person who asked. If they have left by then it fails: a late
 * answer signs nobody in again.
 */
export async function renewSession(askerId: string | undefined, tokens: TokenPair, user?: SessionUser | null) {
  const session = useAuthStore.getState();
  const isStillThere = session.status === 'authenticated' && userIdOf(session.user) === askerId;
  if (!isStillThere) throw new Error('You have signed out.');
  await session.applyTokens(tokens, user);
}

useAuthStore.subscribe((now, before) => {
  const isMoved =
    differ(userIdOf(before.user), userIdOf(now.user)) ||
    (before.user && now.user && facilityOf(before.user) !== facilityOf(now.user)) ||
    differ(before.user && before.effectiveEnvironment, now.user && now.effectiveEnvironment);
  if (isMoved) void clearReadCache();

  // Until the stored session has been looked for, nobody is known to be signed out.
  if (now.status === 'idle') return;
  const owner = now.status === 'authenticated' ? userIdOf(now.user) : null;
  latest = owner ?? latest;
  void syncQueue.setOwner(owner, now.effectiveEnvironment, facilityOf(now.user), now.user?.role);
});

/** Whether one known value has taken another's place: a name that merely became known is no change. */
const differ = (before?: string | null, now?: string | null): boolean => Boolean(before && now && before !== now);

/** The server says "none" by null, by an empty text or by leaving it out. */
const facilityOf = (user: SessionUser | null) => user?.facilityId || null;

const ignore = () => {};

/** The person and the environment they work in; a choice of theirs counts only where they may choose. */
function placeOf(user: SessionUser | null, override: EnvironmentMode | null) {
  const environmentOverride = canUserSwitchEnvironment(user) ? override : null;
  const effectiveEnvironment = resolveEffectiveUserEnvironment(user, environmentOverride);
  return { user, environmentOverride, effectiveEnvironment, isSandbox: effectiveEnvironment === 'sandbox' };
}

/** Tells the server that somebody has left. */
async function sayGoodbye(accessToken: string, refreshToken: string | null): Promise<void> {
  const renew = refreshToken ? () => apiClient.renewFor(refreshToken) : undefined;
  // Alerts end in the name of the session, so first; without an answer both wait for the network.
  if (await unregisterPush(accessToken, renew)) await endSession(accessToken, renew);
}

/** Asks the device for a passkey; `mfaToken` makes it the second step of a sign-in begun with a password. */
async function provePasskey(mfaToken?: string): Promise<unknown> {
  const asked = await passkeyApi.authenticationOptions(mfaToken ? { mfaToken } : { usernameless: true });
  const { challengeId, options } = fieldsOf(asked);
  const response = await getPasskeyAssertion(options);
  return passkeyApi.authenticationVerify({ challengeId: text(challengeId) ?? '', response, mfaToken });
}
