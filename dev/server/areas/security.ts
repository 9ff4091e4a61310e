/*
 * Handles what signed-in people do to their own way of signing in: the authenticator app,
 * passkeys, the care-station PIN, and a request to close the account. Changes that need a fresh
 * proof go through `provedAccount`, which looks for the bearer token in `proved`; a token gets
 * there through `provedSession`, for instance after /auth/reauth. So the order is to sign in,
 * prove, then change with the new token. `mfaStatus` works out from the app flag and the passkey
 * count whether the account has a second factor, and gaining one clears the MFA_ codes from
 * `account.owes`.
 */
import { Refusal, signedIn, type Area, type Asked } from '../api';
import { ONE_TIME_CODE, type Account } from '../people';
import { stepInPins } from '../records/stations';
import { kept, type World } from '../world';
import {
  assertionOptions,
  base64Url,
  passkeys,
  passkeysOf,
  readResponse,
  RECOVERY_CODES,
  siteOf,
} from './secondFactor';

/** Access tokens whose holder has just proved who they are. */
const proved = kept(() => new Set<string>());
const closures = kept(() => new Map<string, { status: string; caseId: string }>());

const tokenOf = ({ headers }: Asked) => headers.authorization?.replace('Bearer ', '') ?? '';

/** Who asks to change how they sign in: only with a fresh proof. */
function provedAccount(asked: Asked, world: World): Account {
  const account = signedIn(asked);
  if (!proved(world).has(tokenOf(asked))) throw new Refusal(403, 'Confirm that it is you first.', 'REAUTH_REQUIRED');
  return account;
}

/**
 * The proof belongs to the access token made here, not to the account. A client that keeps sending
 * an earlier, unproved token is still refused, so it has to switch to the tokens returned.
 */
function provedSession(account: Account, world: World) {
  const tokens = world.openSession(account);
  proved(world).add(tokens.accessToken);
  return { tokens, user: account.user };
}

/**
 * Worked out from the current passkeys at each call, so a caller can compare before and after a
 * change. With the app off, one passkey is enough for a nurse while an administrator needs two;
 * with the app on, the count doesn't matter. While hasMfa is false, recoveryCodesRemaining is left
 * out, because spreading false adds no fields.
 */
function mfaStatus(account: Account, world: World) {
  const passkeyCount = passkeysOf(account, world).length;
  // An administrator's account isn't safe with a single passkey.
  const enough = account.user.role.endsWith('admin') ? 2 : 1;
  const enabled = account.hasSecondFactor === true;
  const hasMfa = enabled || passkeyCount >= enough;
  return { enabled, hasMfa, passkeyCount, ...(hasMfa && { recoveryCodesRemaining: RECOVERY_CODES.length }) };
}

/**
 * Drops the MFA_ entries and keeps the other codes in their order; an account with no `owes` list
 * stays without one.
 */
function payMfa(account: Account): void {
  account.owes = account.owes?.filter((code) => !code.startsWith('MFA_'));
}

/** How people sign in, and every change to it; and the end of their account. */
export const securityArea: Area = {
  'GET /mfa/status': (asked, world) => mfaStatus(signedIn(asked), world),
  'POST /mfa/setup': (asked, world) => {
    const account = provedAccount(asked, world);
    // Setup switches nothing on: the flag changes in /mfa/verify, once a code has been accepted.
    if (account.hasSecondFactor) throw new Refusal(400, 'Two-factor authentication is already enabled');
    const secret = asked.body.regenerate ? 'KRSXG5CTMVRXEZLU' : 'JBSWY3DPEHPK3PXP';
    return { secret, qrUri: `otpauth://totp/Quenmara:${account.user.email}?secret=${secret}&issuer=Quenmara` };
  },
  'POST /mfa/verify': (asked, world) => {
    const account = provedAccount(asked, world);
    if (asked.body.token !== ONE_TIME_CODE) throw new Refusal(400, 'That code was not accepted. Try the next one.');
    account.hasSecondFactor = true;
    payMfa(account);
    // This session goes on without the second step until the next sign-in.
    return { recoveryCodes: RECOVERY_CODES };
  },
  'POST /auth/reauth': (asked, world) => {
    const account = signedIn(asked);
    const { password, totpCode } = asked.body;
    // Asked for before anything is judged, so that the client can tell a missing code from a wrong
    // one. With the app on, the password isn't looked at.
    if (account.hasSecondFactor && !totpCode) throw new Refusal(401, 'A code is needed', 'TOTP_REQUIRED');
    if (account.hasSecondFactor ? totpCode !== ONE_TIME_CODE : password !== account.password) {
      throw new Refusal(401, account.hasSecondFactor ? 'Wrong code' : 'Wrong password', 'INVALID_CREDENTIALS');
    }
    return provedSession(account, world);
  },

  'GET /passkeys': (asked, world) => ({ passkeys: passkeysOf(signedIn(asked), world) }),
  'POST /passkeys/registration/options': (asked, world) => {
    const { user } = provedAccount(asked, world);
    return {
      challengeId: 'registration',
      options: {
        challenge: base64Url('a challenge of the stand-in'),
        rp: { id: siteOf(asked), name: 'Quenmara' },
        user: { id: base64Url(user.userId), name: user.email, displayName: user.profile.firstName },
        pubKeyCredParams: [{ type: 'public-key', alg: -7 }],
        authenticatorSelection: { residentKey: 'required', userVerification: 'required' },
      },
    };
  },
  'POST /passkeys/registration/verify': (asked, world) => {
    const account = provedAccount(asked, world);
    // Read before the push below, since afterwards the earlier state can't be told.
    const { hasMfa } = mfaStatus(account, world);
    passkeys(world).push({
      id: readResponse(asked).id,
      userId: account.user.userId,
      nickname: String(asked.body.nickname ?? ''),
      provider: 'This device',
      status: 'active',
      createdAt: new Date().toISOString(),
    });
    // The codes are handed out when this passkey tips the account over. A nurse's first one turns
    // hasMfa from false to true and brings them; an administrator's first makes one of two and
    // gets an empty reply, as does a passkey added where hasMfa already held.
    if (hasMfa || !mfaStatus(account, world).hasMfa) return {};
    payMfa(account);
    return { ...provedSession(account, world), recoveryCodes: RECOVERY_CODES };
  },
  'PATCH /passkeys/:id': (asked, world) => {
    const passkey = passkeysOf(provedAccount(asked, world), world).find(({ id }) => id === asked.param('id'));
    if (!passkey) throw new Refusal(404, 'This passkey was removed', 'NOT_FOUND');
    return Object.assign(passkey, { nickname: String(asked.body.nickname) });
  },
  'DELETE /passkeys/:id': (asked, world) => {
    provedAccount(asked, world);
    const list = passkeys(world);
    // Emptied and refilled in place, because `passkeys(world)` hands out the shared array; a
    // filtered copy in a local variable would change nothing for its other readers.
    list.splice(0, list.length, ...list.filter(({ id }) => id !== asked.param('id')));
    return {};
  },
  'POST /passkeys/step-up/options': (asked, world) => assertionOptions(asked, passkeysOf(signedIn(asked), world)),
  'POST /passkeys/step-up/verify': (asked, world) => provedSession(signedIn(asked), world),

  'GET /care-stations/pin': (asked, world) => ({ hasPin: stepInPins(world).has(signedIn(asked).user.userId) }),
  'PUT /care-stations/pin': (asked, world) => {
    const { user } = provedAccount(asked, world);
    const pin = String(asked.body.pin);
    // Refuses one digit repeated, such as 4444, and a piece of the rising row of digits, such as
    // 3456.
    if (/^(\d)\1+$/.test(pin) || '0123456789'.includes(pin)) throw new Refusal(400, 'Too easy to guess', 'WEAK_PIN');
    stepInPins(world).set(user.userId, pin);
    return {};
  },

  'GET /account/deletion-request': (asked, world) => closures(world).get(signedIn(asked).user.userId) ?? null,
  'POST /account/deletion-request': (asked, world) => {
    const { user, password } = signedIn(asked);
    if (asked.body.currentPassword !== password) throw new Refusal(403, 'Wrong password', 'INVALID_CREDENTIALS');
    // The size is read before the entry is added, so the first request becomes CLS-1001.
    closures(world).set(user.userId, { status: 'requested', caseId: `CLS-${1001 + closures(world).size}` });
    return {};
  },
  'DELETE /account/deletion-request': (asked, world) => {
    const closure = closures(world).get(signedIn(asked).user.userId);
    // The entry stays with its new status, so the person can still read it; cancelling without a
    // request changes nothing.
    if (closure) closure.status = 'cancelled';
    return {};
  },
};
