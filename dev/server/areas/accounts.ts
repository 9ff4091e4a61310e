import { Refusal, signedIn, type Area } from '../api';
import { FACILITIES, ONE_TIME_CODE, type Account } from '../people';
import { kept } from '../world';

/** Sign-ins that wait for their second factor. */
const challenges = kept(() => new Map<string, Account>());

export const accountsArea: Area = {
  'POST /auth/login': ({ body }, world) => {
    const email = String(body.email).trim().toLowerCase();
    const account = world.accounts.find(({ user }) => user.email === email);
    if (!account || account.password !== body.password) {
      throw new Refusal(401, 'Wrong email or password', 'INVALID_CREDENTIALS');
    }
    if (!account.hasSecondFactor) return { tokens: world.openSession(account), user: account.user };
    const mfaToken = `mfa-${challenges(world).size + 1}`;
    challenges(world).set(mfaToken, account);
    return { mfaRequired: true, mfaToken, mfaMethods: ['totp'], user: account.user };
  },
  'POST /mfa/validate': ({ body }, world) => {
    const account = challenges(world).get(String(body.mfaToken));
    if (!account || body.token !== ONE_TIME_CODE) throw new Refusal(401, 'Wrong code', 'INVALID_CODE');
    return { tokens: world.openSession(account), user: account.user };
  },
  'POST /auth/refresh': ({ body }, world) => {
    const token = String(body.refreshToken);
    const account = world.accountOf(token);
    if (!account) throw new Refusal(401, 'Sign in again', 'SESSION_REVOKED');
    world.closeSession(token);
    return { tokens: world.openSession(account) };
  },
  'GET /auth/me': (asked) => signedIn(asked).user,
  'POST /auth/logout': ({ headers }, world) => {
    world.closeSession(headers.authorization?.replace('Bearer ', '') ?? '');
    return {};
  },
  'GET /me/care-capabilities': (asked) => {
    const { facilityId } = signedIn(asked).user;
    const modes = Object.values(FACILITIES).find(({ id }) => id === facilityId)?.careModes ?? ['outpatient'];
    return { facilityCareModes: modes, preference: modes.length > 1 ? 'both' : modes[0], effective: modes };
  },
  'GET /practitioners/me': (asked) => {
    const { user, appointments } = signedIn(asked);
    if (!user.practitionerId) throw new Refusal(404, 'No practitioner record', 'NOT_FOUND');
    return {
      practitioner: { practitionerId: user.practitionerId, globalProviderId: `QP-${user.userId}`, status: 'active' },
      selectedPractitionerRoleId: user.selectedPractitionerRoleId,
      roles: appointments,
      credentials: [],
    };
  },
  'POST /practitioners/me/select-role': (asked, world) => {
    const account = signedIn(asked);
    const chosen = account.appointments.find((one) => one.practitionerRoleId === asked.body.practitionerRoleId);
    if (!chosen) throw new Refusal(404, 'This appointment has ended', 'NOT_FOUND');
    Object.assign(account.user, {
      role: chosen.role,
      facilityId: chosen.facilityId,
      facilityName: chosen.facilityName,
      facilityType: chosen.facilityCategory,
      selectedPractitionerRoleId: chosen.practitionerRoleId,
      selectedPractitionerRoleStatus: chosen.status,
    });
    return { tokens: world.openSession(account) };
  },
  'GET /health': () => ({ status: 'ok' }),
  'GET /notifications/unread-count': () => ({ count: 0 }),
  'GET /telehealth-queue/sla-dashboard': () => ({ summary: { total: 0, breached: 0 }, queue: [] }),
  'GET /passkeys/status': () => ({ enabled: false }),
};
