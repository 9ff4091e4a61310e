/** The platform's administration: accounts, announcements, delegations and background jobs. */
import { foundIn, Refusal, type Area, type Asked } from '../../api';
import { nameOf, ONE_TIME_CODE, type Account } from '../../people';
import { notify } from '../../records/notifications';
import { minutesAgo } from '../../records/when';
import { kept, type World } from '../../world';
import { licencesOf } from '../staff';

/**
 * The id may come straight from a request body, hence unknown. It is compared strictly and without
 * conversion, so only the exact string finds an account. The support desk uses this lookup as
 * well.
 */
export const accountWith = (world: World, id: unknown): Account =>
  foundIn(world.accounts, ({ user }) => user.userId === id, 'User');

/**
 * Serves both the admin and the IT route. Being a function, it works the run times out anew at
 * each call, so the runs stay 4, 52 and 75 minutes old however long the server is up.
 */
const jobsStatus = () => ({
  jobs: ['expire_stale_holds', 'settle_wallets', 'send_reminders', 'check_licences'],
  recentRuns: [
    { job: 'send_reminders', ranAt: minutesAgo(4), ok: true, processed: 212, durationMs: 3480, trigger: 'schedule' },
    {
      job: 'settle_wallets',
      ranAt: minutesAgo(52),
      ok: false,
      errors: 2,
      processed: 17,
      durationMs: 9120,
      trigger: 'schedule',
    },
    { job: 'expire_stale_holds', ranAt: minutesAgo(75), ok: true, processed: 3, durationMs: 640, trigger: 'manual' },
  ],
});

/**
 * What decide takes entries from. The pending list is filtered by facilityId, so an entry shows
 * only to a query for its own facility.
 */
const approvals = kept(() => [
  { actionId: 'action-1', facilityId: 'fac-1', summary: 'Invite Dr. Uzo Anene as a doctor', actionKey: 'staff.invite' },
  {
    actionId: 'action-2',
    facilityId: 'fac-1',
    summary: 'Let Bisi Adeyemi refund payments',
    actionKey: 'staff.permissions',
  },
]);

const delegations = kept(() => [
  { delegationId: 'delegation-1', facilityId: 'fac-1', assistantUserId: 'user-14', assistantRole: 'hr_admin' },
]);

/**
 * Approve and deny both end here: either answer takes the action off the list, and which of the
 * two it was is not recorded.
 */
function decide({ param }: Asked, world: World) {
  const action = foundIn(approvals(world), ({ actionId }) => actionId === param('id'), 'Action');
  // indexOf goes by identity, so this needs approvals(world) to give the same array at each call.
  // With a fresh copy it would yield -1, and splice would remove the last entry instead. The
  // answer is an array holding the one removed action.
  return approvals(world).splice(approvals(world).indexOf(action), 1);
}

export const administrationArea: Area = {
  'GET /admin/analytics/platform': (_, world) => ({
    totalUsers: 18_420,
    totalFacilities: 7,
    totalConsultations: 4821,
    totalRevenue: 48_250_000,
    activeToday: world.accounts.length,
  }),
  'GET /admin/analytics/modules': () => ({
    modules: { telehealth: 2140, pharmacy: 1630, lab: 880, imaging: 310, ward: 190 },
  }),
  'GET /admin-ops/jobs/status': jobsStatus,
  'GET /it/jobs': jobsStatus,
  'GET /it/integrations': () => [
    { name: 'Card payments', type: 'payment', configured: true, detail: 'Test keys are in use' },
    { name: 'Text messages', type: 'messaging', configured: true },
    { name: 'Mail', type: 'email', configured: false, detail: 'No sender address is set' },
  ],
  'GET /admin/credentials/expiring': ({ query }, world) =>
    world.accounts
      .flatMap((account) =>
        licencesOf(account.user, world).map(({ registrationNumber, expiresAt }) => {
          // Rounded up to whole days: 36 hours left gives 2, and 36 hours past gives -1, which
          // counts as expired. The filter below sets only an upper bound, so licences that ran out
          // stay in the list beside those about to.
          const daysUntilExpiry = Math.ceil((Date.parse(expiresAt) - Date.now()) / 86_400_000);
          const { userId, role } = account.user;
          return {
            userId,
            role,
            name: nameOf(account),
            licenseNumber: registrationNumber,
            daysUntilExpiry,
            isExpired: daysUntilExpiry < 0,
          };
        }),
      )
      .filter(({ daysUntilExpiry }) => daysUntilExpiry <= Number(query.daysAhead)),

  'GET /admin/users': ({ query }, world) =>
    world.accounts
      .filter((account) =>
        `${nameOf(account)} ${account.user.email} ${account.user.facilityName}`
          .toLowerCase()
          .includes(query.search?.toLowerCase() ?? ''),
      )
      .slice(0, Number(query.limit ?? 25))
      .map(({ user }) => ({ status: 'active', ...user })),
  'PATCH /admin/users/:id/status': ({ param, body }, world) => {
    const { user } = accountWith(world, param('id'));
    // Changing a super admin takes two calls: the first, without a code, changes nothing and asks
    // for one. This has to come before the next check, which would otherwise refuse the missing
    // code as a wrong one. Other roles pass both lines.
    if (user.role === 'super_admin' && !body.otpCode) return { requiresOTP: true };
    if (user.role === 'super_admin' && body.otpCode !== ONE_TIME_CODE) throw new Refusal(400, 'That code is wrong.');
    // The user list spreads the user over its default of 'active', so a status set here replaces
    // that default.
    user.status = body.status;
    return {};
  },
  'POST /admin/users/:id/force-logout': ({ param }, world) => ({ userId: accountWith(world, param('id')).user.userId }),
  'POST /admin/users/:id/reset-password': ({ param }, world) => {
    const account = accountWith(world, param('id'));
    // The old password is overwritten at once, and the answer carries the new one.
    account.password = world.newId('Temporary');
    return { temporaryPassword: account.password };
  },
  'POST /admin/broadcast': ({ body }, world) => {
    // A target facility takes precedence, and the role is then ignored. Otherwise 'all' matches
    // everybody and any other value only the accounts with that role. The same test picks who is
    // notified and who is counted, which keeps recipientCount in step.
    const isTold = ({ user }: Account) =>
      body.targetFacilityId
        ? user.facilityId === body.targetFacilityId
        : ['all', user.role].includes(String(body.targetRole));
    notify(world, isTold, { type: 'announcement', title: String(body.title), body: String(body.body) });
    return { recipientCount: world.accounts.filter(isTold).length };
  },

  'GET /admin/pending-approvals': ({ query }, world) =>
    approvals(world).filter(({ facilityId }) => facilityId === query.facilityId),
  'POST /admin/approve/:id': decide,
  'POST /admin/deny/:id': decide,
  'GET /admin/delegations': ({ query }, world) =>
    delegations(world).filter(({ facilityId }) => facilityId === query.facilityId),
  'POST /admin/delegate': ({ body }, world) => {
    const { userId, role, facilityId = '' } = accountWith(world, body.userId).user;
    // Checked before anything is stored, so a delegation can only name somebody from the facility
    // that was asked for.
    if (facilityId !== body.facilityId) throw new Refusal(400, 'This person does not work at your facility.');
    // The role is copied as it stands now; a later change to the account does not reach the
    // delegation.
    delegations(world).push({
      delegationId: world.newId('delegation'),
      facilityId,
      assistantUserId: userId,
      assistantRole: role,
    });
    return {};
  },
};
