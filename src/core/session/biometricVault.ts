/*
 * Keeps a copy of the last session that a fingerprint or face can bring back, next to the live one
 * in tokenStorage. saveBiometricSession and enableBiometricLogin fill the vault,
 * lockSessionForBiometric moves the live tokens into it, and tryBiometricUnlock copies them back
 * after the prompt. The optedOut flag stops saving and locking until enableBiometricLogin lifts
 * it. The loggedOut flag makes an unlock try a new sign-in before it falls back on the kept
 * tokens.
 */
import type { TokenPair } from '@/core/api/renewal';
import { authApi } from '@/core/api/endpoints/auth';
import { fieldsOf, text } from '@/core/base/readers';
import { biometrics, type Biometry } from '@/platform/biometrics';

import { readSessionUser, type SessionUser } from './sessionUser';
import { readSignIn } from './signIn';
import { profileStorage, tokenStorage } from './storage';
import { storedRecord, storedText } from '@/core/base/stored';

export interface VaultCredentials {
  email: string;
  password: string;
}

export interface BiometricAvailability {
  available: boolean;
  enrolled: boolean;
  biometryType: Biometry | 'none';
  /** What the person knows it as. */
  label: string;
}

export interface BiometricUnlockResult {
  unlocked: boolean;
  hasStoredSession: boolean;
}

const email = storedText('quenmara.biometric.email');
const enabled = storedText('quenmara.biometric.enabled');
/**
 * storedFlag, readTokens and readCredentials are function declarations further down; they are
 * hoisted, so these constants can use them while the module loads. As const arrows they would
 * throw here.
 */
const optedOut = storedFlag('quenmara.biometric.optedOut');
const loggedOut = storedFlag('quenmara.biometric.loggedOut');
const vaultUser = storedRecord('quenmara.biometric.user', readSessionUser);
const vaultTokens = storedRecord('quenmara.biometric.tokens', readTokens, { secure: true });
const vaultCredentials = storedRecord('quenmara.biometric.credentials', readCredentials, { secure: true });

/** What a fingerprint or a face can bring back: the last session on this device. Nothing here fails its caller. */
export const biometricStorage = {
  getEmail: email.get,
  setEmail: email.set,
  clearEmail: email.remove,
  isEnabled: async () => (await enabled.get()) === 'true',
  setEnabled: (on: boolean) => enabled.set(String(on)),
  isOptedOut: optedOut.get,
  setOptedOut: optedOut.set,
  isSessionLoggedOut: loggedOut.get,
  setSessionLoggedOut: loggedOut.set,
  getVaultTokens: vaultTokens.get,
  // Writes nothing on a device without biometric hardware, and void hides the outcome, so a caller
  // can't tell whether the tokens were kept.
  setVaultTokens: async (tokens: TokenPair) => void ((await canBeOpened()) && (await vaultTokens.set(tokens))),
  getVaultUser: vaultUser.get,
  setVaultUser: vaultUser.set,
  getVaultCredentials: vaultCredentials.get,
  setVaultCredentials: vaultCredentials.set,
  hasVaultSession: async () => Boolean((await vaultTokens.get()) ?? (await vaultCredentials.get())),
  /** The wish not to be asked stays. */
  clear: async (): Promise<void> => {
    const items = [email, enabled, vaultUser, vaultTokens, vaultCredentials];
    // loggedOut goes back to false so that it doesn't cling to tokens put in later through
    // setVaultTokens, which leaves the flag alone.
    await Promise.all([...items.map((item) => item.remove()), loggedOut.set(false)]);
  },
};

const UNAVAILABLE: BiometricAvailability = {
  available: false,
  enrolled: false,
  biometryType: 'none',
  label: 'Biometrics',
};
const LABELS: Record<Biometry, string> = { facial: 'Face ID', iris: 'Iris', fingerprint: 'Fingerprint' };

export async function checkBiometricAvailability(): Promise<BiometricAvailability> {
  try {
    if (!(await biometrics.hasHardware())) return UNAVAILABLE;
    const [enrolled, kinds] = await Promise.all([biometrics.isEnrolled(), biometrics.kinds()]);
    // Another kind wins over a fingerprint: ['fingerprint', 'facial'] gives facial and, once
    // enrolled, the label Face ID. An empty list gives fingerprint.
    const biometryType = kinds.find((kind) => kind !== 'fingerprint') ?? 'fingerprint';
    return { available: true, enrolled, biometryType, label: enrolled ? LABELS[biometryType] : 'Biometrics' };
  } catch {
    return UNAVAILABLE;
  }
}

/** Whether the person at the device has confirmed that it is them. */
export const authenticateWithBiometric = (prompt = 'Authenticate to access your health records'): Promise<boolean> =>
  biometrics.confirm(prompt).catch(() => false);

/** Where no finger or face can ever open the vault, nothing of a person is kept in it. */
const canBeOpened = async () => (await checkBiometricAvailability()).available;

/** Takes away what an earlier version of the app has kept where nothing can open it. */
export async function dropUselessVault(): Promise<void> {
  if (!(await canBeOpened())) await biometricStorage.clear();
}

/** Keeps what a sign-in brought, unless the person wants no biometric sign-in. */
export async function saveBiometricSession(session: {
  email?: string;
  tokens?: TokenPair;
  user?: SessionUser;
  password?: string;
}): Promise<void> {
  // Hardware is enough here and enrolment isn't asked for: a session saved now can be unlocked
  // once a finger is registered.
  if ((await optedOut.get()) || !(await canBeOpened())) return;
  const { tokens, user, password } = session;
  const address = (session.email || user?.email || '').trim();
  // Without an address the vault isn't switched on, and a password isn't kept either, since
  // credentials need both.
  if (address) {
    await email.set(address);
    await biometricStorage.setEnabled(true);
  }
  // Half a pair is ignored and leaves earlier tokens and the loggedOut flag as they were. A
  // complete one can be restored directly, hence the flag is lowered.
  if (isComplete(tokens)) {
    await vaultTokens.set(tokens);
    await loggedOut.set(false);
  }
  if (user) await vaultUser.set(user);
  if (address && password) await vaultCredentials.set({ email: address, password });
}

/** Puts the running session behind the biometric prompt; yields whether there is one there. */
export async function lockSessionForBiometric(): Promise<boolean> {
  const [isReady, isOut, live, user] = await Promise.all([
    isOffered(),
    optedOut.get(),
    liveTokens(),
    profileStorage.get(),
  ]);
  if (isOut || !isReady) return false;
  // Without a complete live pair there is nothing to move; a vault filled earlier still counts as
  // a locked session.
  if (!live) return biometricStorage.hasVaultSession();
  await vaultTokens.set(live);
  if (user) await vaultUser.set(user);
  if (user?.email) await email.set(user.email);
  await loggedOut.set(false);
  // Cleared only once the vault has its copy: the other way round, a failed write would lose the
  // tokens.
  await tokenStorage.clear();
  return true;
}

/** Brings the session back into storage once the person has confirmed; the session store is left as it is. */
export async function tryBiometricUnlock(prompt?: string): Promise<BiometricUnlockResult> {
  const unlocked = await unlock(prompt);
  return { unlocked, hasStoredSession: unlocked };
}

async function unlock(prompt?: string): Promise<boolean> {
  if (!(await isOffered())) return false;
  const [live, tokens, user, credentials, isLoggedOut] = await Promise.all([
    liveTokens(),
    vaultTokens.get(),
    vaultUser.get(),
    vaultCredentials.get(),
    loggedOut.get(),
  ]);
  // Asked before the prompt, so that nobody has to confirm for an empty vault.
  if (!live && !tokens && !credentials) return false;
  const { label } = await checkBiometricAvailability();
  if (!(await authenticateWithBiometric(prompt || `Unlock with ${label}`))) return false;
  if (live) return true;

  const restore = async (pair: TokenPair, owner?: SessionUser) => {
    await tokenStorage.setTokens(pair.accessToken, pair.refreshToken);
    if (owner) await profileStorage.set(owner);
    return true;
  };
  if (tokens && !isLoggedOut) return restore(tokens, user);

  // The session was signed out, so its tokens may be worth nothing: a new sign-in is better, where it is possible.
  const answer = credentials && (await authApi.login(credentials.email, credentials.password).catch(() => undefined));
  // A sign-in that failed or had no credentials brings no tokens, and the code goes on to the kept
  // pair.
  const fresh = readSignIn(answer);
  if (isComplete(fresh.tokens)) {
    const owner = fresh.user ?? user;
    // The vault takes the new pair as well, or the next unlock would restore the old one.
    await vaultTokens.set(fresh.tokens);
    await loggedOut.set(false);
    if (owner) await vaultUser.set(owner);
    return restore(fresh.tokens, owner);
  }
  // With credentials alone and no successful sign-in there is nothing to restore, although the
  // person has confirmed.
  if (!tokens) return false;
  // From here on the kept tokens count as the current session, and the next unlock restores them
  // without trying a sign-in.
  await loggedOut.set(false);
  return restore(tokens, user);
}

/**
 * Lifts the opt-out and copies the running session, which stays live. There is no password at hand
 * here, so no credentials are written; they come with the next saveBiometricSession that has one.
 */
export async function enableBiometricLogin(address: string): Promise<void> {
  await optedOut.set(false);
  await loggedOut.set(false);
  await email.set(address);
  await biometricStorage.setEnabled(true);
  const [live, user] = await Promise.all([liveTokens(), profileStorage.get()]);
  if (live) await vaultTokens.set(live);
  if (user) await vaultUser.set(user);
}

export async function disableBiometricLogin(): Promise<void> {
  // Set before the clearing, so that a save begun meanwhile already sees the opt-out.
  await optedOut.set(true);
  await biometricStorage.clear();
}

/** Whom to offer a biometric sign-in, if anyone. */
export async function getBiometricLoginEmail(): Promise<string | undefined> {
  const [isReady, address, accessToken, hasVaultSession] = await Promise.all([
    isOffered(),
    email.get(),
    tokenStorage.getAccessToken(),
    biometricStorage.hasVaultSession(),
  ]);
  return isReady && (accessToken || hasVaultSession) ? address || undefined : undefined;
}

async function isOffered(): Promise<boolean> {
  const [{ available, enrolled }, isEnabled] = await Promise.all([
    checkBiometricAvailability(),
    biometricStorage.isEnabled(),
  ]);
  return available && enrolled && isEnabled;
}

async function liveTokens(): Promise<TokenPair | undefined> {
  const [accessToken, refreshToken] = await Promise.all([
    tokenStorage.getAccessToken(),
    tokenStorage.getRefreshToken(),
  ]);
  return readTokens({ accessToken, refreshToken });
}

const isComplete = (tokens?: TokenPair): tokens is TokenPair => Boolean(tokens?.accessToken && tokens.refreshToken);

function readTokens(stored: unknown): TokenPair | undefined {
  const { accessToken, refreshToken } = fieldsOf(stored);
  // A missing field becomes an empty string, which isComplete rejects: { accessToken: 'a' } alone
  // yields undefined.
  const tokens = { accessToken: text(accessToken) ?? '', refreshToken: text(refreshToken) ?? '' };
  return isComplete(tokens) ? tokens : undefined;
}

function readCredentials(stored: unknown): VaultCredentials | undefined {
  const fields = fieldsOf(stored);
  const [address, password] = [text(fields.email), text(fields.password)];
  return address && password ? { email: address, password } : undefined;
}

function storedFlag(key: string) {
  const kept = storedText(key);
  return {
    // Off is written as null and not as 'false'; whatever isn't exactly 'true' reads as off.
    get: async () => (await kept.get()) === 'true',
    set: (on: boolean) => kept.set(on ? 'true' : null),
  };
}
