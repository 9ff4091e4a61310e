/*
 * Answers the requests that finish a sign-in with a one-time code, a recovery code or a passkey.
 * `challenge` parks an account under an mfaToken, and the two /mfa routes hand that token back to
 * `pass`, which opens the session. A passkey can also sign someone in without a waiting challenge,
 * since its verify route finds the account through the passkey's owner. The passkey list and the
 * option builders are exported for code that registers and manages passkeys.
 */
import { Refusal, type Area, type Asked } from '../api';
import { ONE_TIME_CODE, type Account } from '../people';
import { kept, type World } from '../world';

/** Each opens one sign-in without the authenticator app. */
export const RECOVERY_CODES = ['AB12-CD34', 'EF56-GH78', 'JK90-LM12'];

interface Passkey {
  id: string;
  userId: string;
  nickname: string;
  provider: string;
  status: string;
  createdAt: string;
  lastUsedAt?: string;
}

/** Sign-ins that wait for their second factor. */
const challenges = kept(() => new Map<string, Account>());
export const passkeys = kept<Passkey[]>(() => []);
const usedCodes = kept(() => new Set<string>());

export const passkeysOf = ({ user }: Account, world: World) =>
  passkeys(world).filter(({ userId }) => userId === user.userId);

/**
 * Entries aren't removed from the map, so its size plus one gives a fresh token: mfa-1, then
 * mfa-2. Deleting entries would make numbers repeat and overwrite a waiting account.
 */
export function challenge(account: Account, world: World) {
  const mfaToken = `mfa-${challenges(world).size + 1}`;
  challenges(world).set(mfaToken, account);
  const mfaMethods = passkeysOf(account, world).length ? ['totp', 'passkey'] : ['totp'];
  return { mfaRequired: true, mfaToken, mfaMethods, user: account.user };
}

/**
 * An unknown mfaToken and a failed proof get the same refusal, so callers work out the proof first
 * and leave the token to this function.
 */
function pass({ mfaToken }: Record<string, unknown>, isProved: boolean, refusal: string, world: World) {
  const account = challenges(world).get(String(mfaToken));
  if (!account || !isProved) throw new Refusal(401, refusal, 'INVALID_CODE');
  return { tokens: world.openSession(account), user: account.user };
}

export const base64Url = (text: string) => Buffer.from(text).toString('base64url');

/** Passkeys belong to the site that shows the app; a device falls back on its own. */
export const siteOf = ({ headers }: Asked) => (headers.origin ? new URL(headers.origin).hostname : undefined);

export const assertionOptions = (asked: Asked, allowed: Passkey[] = []) => ({
  challengeId: 'assertion',
  options: {
    challenge: base64Url('a challenge of the stand-in'),
    rpId: siteOf(asked),
    allowCredentials: allowed.map(({ id }) => ({ type: 'public-key', id })),
    userVerification: 'required',
  },
});

export const readResponse = ({ body }: Asked) => body.response as { id: string };

/** Signing in with codes and passkeys. What a passkey signs isn't checked: the device has already asked the person. */
export const secondFactorArea: Area = {
  'POST /mfa/validate': ({ body }, world) => pass(body, body.token === ONE_TIME_CODE, 'Wrong code', world),
  'POST /mfa/recovery': ({ body }, world) => {
    const code = String(body.code).toUpperCase();
    const isUnused = RECOVERY_CODES.includes(code) && !usedCodes(world).has(code);
    const signedIn = pass(body, isUnused, 'This recovery code is wrong or was used already.', world);
    // Marked after `pass` has returned: if it throws for an unknown token, the code can still be
    // used.
    usedCodes(world).add(code);
    return signedIn;
  },

  'GET /passkeys/status': (asked) => ({ enabled: true, staffMfa: true, rpId: siteOf(asked) }),
  'POST /passkeys/authentication/options': (asked, world) => {
    const account = challenges(world).get(String(asked.body.mfaToken));
    // Without a waiting account this passes undefined, which the default turns into an empty list,
    // so the options name no passkey.
    return assertionOptions(asked, account && passkeysOf(account, world));
  },
  'POST /passkeys/authentication/verify': (asked, world) => {
    const { id } = readResponse(asked);
    const used = passkeys(world).find((passkey) => passkey.id === id);
    const account = world.accounts.find(({ user }) => user.userId === used?.userId);
    if (!account) throw new Refusal(401, 'This passkey is no longer in use. Sign in with your password.', 'UNKNOWN');
    return { tokens: world.openSession(account), user: account.user };
  },
};
