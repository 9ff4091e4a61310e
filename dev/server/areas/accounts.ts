import { Refusal, signedIn, type Area } from '../api';
import { challenge } from './secondFactor';
import { licencesOf } from './staff';

export const accountsArea: Area = {
  'POST /auth/login': ({ body }, world) => {
    const email = String(body.email).trim().toLowerCase();
    const account = world.accounts.find(({ user }) => user.email === email);
    if (!account || account.password !== body.password) {
      throw new Refusal(401, 'Wrong email or password', 'INVALID_CREDENTIALS');
    }
    return account.hasSecondFactor
      ? challenge(account, world)
      : { tokens: world.openSession(account), user: account.user };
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
  'GET /practitioners/me': (asked, world) => {
    const { user, appointments } = signedIn(asked);
    if (!user.practitionerId) throw new Refusal(404, 'No practitioner record', 'NOT_FOUND');
    return {
      practitioner: { practitionerId: user.practitionerId, globalProviderId: `QP-${user.userId}`, status: 'active' },
      selectedPractitionerRoleId: user.selectedPractitionerRoleId,
      roles: appointments,
      credentials: licencesOf(user, world),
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
};
