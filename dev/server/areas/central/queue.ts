/** The waiting line as those see it who watch over it: against its targets, and at the hub. */
import { Envelope, Refusal, found, type Area } from '../../api';
import { FACILITIES, nameOf, type Account } from '../../people';
import { coverOf } from '../../records/facilityProfiles';
import { notify } from '../../records/notifications';
import { practices } from '../../records/practices';
import { changeVisit, heldBy, isWaiting, visitOf, visits, type Visit } from '../../records/visits';
import type { World } from '../../world';
import { deskTickets } from './careDesk';

const HUB = FACILITIES.central.id;
/**
 * Minutes a patient may wait, by triage category; asSlaEntry uses 30 for a category not listed
 * here.
 */
const TARGET_MINUTES: Record<string, number> = { emergency: 5, urgent: 15 };
/**
 * Does two jobs: it translates a visit's status into the hub's word, and its keys decide which
 * visits that no longer wait still appear in hubQueue. A status added here therefore also brings
 * more visits into that list.
 */
const HUB_STATUSES: Record<string, string> = { accepted: 'assigned', in_progress: 'in_consultation' };

/**
 * Rounded to the nearest minute, so a wait of 29 and a half minutes already counts as 30 and is
 * flagged. Visits without joinedAt are measured from their creation.
 */
const waitedMinutes = ({ joinedAt, createdAt }: Visit) =>
  Math.round((Date.now() - Date.parse(joinedAt ?? createdAt)) / 60_000);

/**
 * Without a facilityId this covers the waiting visits of all facilities, which flagged and the
 * coverage summary rely on.
 */
const waitingAt = (world: World, facilityId?: string) =>
  visits(world).filter((visit) => isWaiting(visit) && (!facilityId || visit.facilityId === facilityId));

function asSlaEntry(visit: Visit) {
  const { queueId, patientName, status, triageCategory } = visit;
  const [elapsedMinutes, targetMinutes] = [waitedMinutes(visit), TARGET_MINUTES[triageCategory] ?? 30];
  // Share of the target used up. For an urgent visit with 15 minutes, 10 gives 0.67 and is on
  // track, 11 gives 0.73 and is at risk, exactly 15 gives 1 and is still at risk, and 16 is
  // breached.
  const used = elapsedMinutes / targetMinutes;
  const state = used > 1 ? 'breached' : used > 0.7 ? 'at_risk' : 'on_track';
  return {
    queueId,
    patientName,
    status,
    triageBand: triageCategory,
    waitedMinutes: elapsedMinutes,
    sla: { state, targetMinutes, elapsedMinutes },
  };
}

const hubStaff = (world: World) => world.accounts.filter(({ user }) => user.facilityId === HUB);
const doctorsOf = (accounts: Account[]) => accounts.filter(({ user }) => user.role === 'doctor');

/** The hub's own patients, and those who wait at a site that it covers. */
function hubQueue(world: World) {
  // A visit belongs to the hub by its facility or by its doctor. The second test keeps a patient
  // from another site in the list once a hub doctor has taken the visit and it no longer counts as
  // waiting.
  const isHubs = (visit: Visit) =>
    visit.facilityId === HUB || hubStaff(world).some(({ user }) => user.userId === visit.doctorId);
  // A waiting visit is shown if it is the hub's or its site has cover enabled; any other only if
  // it is the hub's and its status is in HUB_STATUSES. The order of visits is kept, and
  // auto-assign depends on it. Waiting visits whose status has no entry in HUB_STATUSES are
  // reported as 'waiting'.
  return visits(world)
    .filter((visit) =>
      isWaiting(visit)
        ? isHubs(visit) || coverOf(world, visit.facilityId).enabled
        : isHubs(visit) && HUB_STATUSES[visit.status],
    )
    .map((visit) => ({
      queueId: visit.queueId,
      patientName: visit.patientName,
      assignedDoctorName: visit.doctorName,
      status: HUB_STATUSES[visit.status] ?? 'waiting',
      triageCategory: visit.triageCategory,
      waitMinutes: waitedMinutes(visit),
      coverForSiteName: visit.facilityId === HUB ? undefined : visit.facilityName,
    }));
}

/**
 * The doctor may be undefined, since callers pass on the result of a find or of the first index.
 * It goes through found while the arguments are built, so before changeVisit runs. The hub's list
 * then shows the 'accepted' visit as 'assigned'.
 */
const assign = (world: World, queueId: unknown, doctor?: Account) =>
  changeVisit(visitOf(world, queueId), { ...heldBy(found(doctor, 'Doctor')), status: 'accepted' }).queueId;

/** Whoever has waited for half an hour. */
const flagged = (world: World) => waitingAt(world).filter((visit) => waitedMinutes(visit) >= 30);

export const queueWatchArea: Area = {
  'GET /telehealth-queue/sla-dashboard': ({ query, account }, world) => {
    // Somebody who owns a practice may have no facility on the account; the practice's id then
    // stands in for it.
    const ownPractice = practices(world).find(({ ownerId }) => ownerId === account?.user.userId)?.profile.practiceId;
    // The facility in the query comes first, then the account's own, then the practice. If all
    // three are missing, waitingAt gets undefined and the dashboard covers every facility.
    const queue = waitingAt(world, query.facilityId ?? account?.user.facilityId ?? ownPractice).map(asSlaEntry);
    return {
      queue,
      summary: { total: queue.length, breached: queue.filter(({ sla }) => sla.state === 'breached').length },
    };
  },
  'DELETE /telehealth-queue/clear': ({ query }, world) => ({
    cleared: waitingAt(world, query.facilityId).map((visit) => changeVisit(visit, { status: 'cancelled' })).length,
  }),
  'GET /telehealth-queue/coverage-status': (_, world) => {
    const doctors = doctorsOf(world.accounts).map((doctor) => ({
      userId: doctor.user.userId,
      name: nameOf(doctor),
      onShiftNow: true,
      currentShiftWindow: '08:00–16:00',
      inActiveSession: visits(world).some(
        ({ doctorId, status }) => doctorId === doctor.user.userId && status === 'in_progress',
      ),
      isOnline: doctor.user.facilityId === HUB,
      isAcceptingConsultations: doctor.user.facilityId === HUB,
    }));
    const inSessionDoctors = doctors.filter((doctor) => doctor.inActiveSession).length;
    // Doctors in a session are left out here, so nobody is counted twice and the offline remainder
    // below cannot fall under zero. With 5 doctors, 1 in a session and 2 others online, 5 - 1 - 2
    // leaves 2 offline.
    const onlineAvailableDoctors = doctors.filter((doctor) => doctor.isOnline && !doctor.inActiveSession).length;
    const summary = {
      onlineAvailableDoctors,
      inSessionDoctors,
      scheduledOnShiftNow: doctors.length,
      scheduledButOfflineCount: doctors.length - inSessionDoctors - onlineAvailableDoctors,
      waitingPatientsCount: waitingAt(world).length,
    };
    return { doctors, summary };
  },
  'POST /telehealth-queue/notify-on-duty': ({ body }, world) => {
    const news = { type: 'zero_doctors_online_alert', title: 'Doctors are needed', body: String(body.message) };
    // The same role test as in doctorsOf, so the count returned matches the accounts that were
    // addressed.
    notify(world, ({ user }) => user.role === 'doctor', news);
    return { notifiedCount: doctorsOf(world.accounts).length };
  },

  'GET /central/queue': (_, world) => hubQueue(world),
  'GET /central/staff': (_, world) =>
    hubStaff(world).map((member) => {
      const { userId, role } = member.user;
      return { userId, role, name: nameOf(member), status: 'active', onDuty: role !== 'admin' };
    }),
  'GET /central/overview': (_, world) => {
    const inState = (status: string) => hubQueue(world).filter((entry) => entry.status === status);
    // An empty list needs the check below, as Math.max without arguments gives -Infinity; the
    // answer is null instead. The stuck figure comes from flagged, which looks at all facilities,
    // so it can exceed the number waiting at the hub.
    const waits = inState('waiting').map(({ waitMinutes }) => waitMinutes);
    const doctors = doctorsOf(hubStaff(world)).length;
    return {
      site: { name: FACILITIES.central.name },
      queue: {
        waiting: waits.length,
        assigned: inState('assigned').length,
        inConsultation: inState('in_consultation').length,
        oldestWaitingMinutes: waits.length ? Math.max(...waits) : null,
      },
      staff: { doctors, onDutyDoctors: doctors, pharmacists: 1, careDesk: 1 },
      consultations: { unclaimed: waits.length, stuck: flagged(world).length },
      emergencies: { open: 0 },
      prescriptions: { pendingReview: 2 },
      careDesk: { openTickets: deskTickets(world).filter(({ status }) => status === 'open').length },
    };
  },
  'POST /central/queue/assign': ({ body }, world) => ({
    queueId: assign(
      world,
      body.queueId,
      hubStaff(world).find(({ user }) => user.userId === body.doctorId),
    ),
  }),
  'POST /central/queue/auto-assign': (_, world) => {
    // Takes the first waiting entry in list order, whatever its triage category, and gives it to
    // the first hub doctor, however many visits that doctor has. With nobody waiting the answer is
    // undefined and nothing changes.
    const next = hubQueue(world).find(({ status }) => status === 'waiting');
    return next && { queueId: assign(world, next.queueId, doctorsOf(hubStaff(world))[0]) };
  },
  'POST /central/queue/release': ({ body }, world) => {
    // The doctor has to be cleared along with the status: isHubs goes by doctorId, so a visit from
    // another site would otherwise still count as the hub's.
    changeVisit(visitOf(world, body.queueId), { status: 'waiting', doctorId: undefined, doctorName: undefined });
    return {};
  },

  'GET /admin-ops/consultations/attention': ({ query }, world) => {
    const data = flagged(world).map((visit) => ({
      consultationId: visit.consultationId,
      patientName: visit.patientName,
      status: visit.status,
      paymentStatus: visit.paymentStatus ?? 'paid',
      ageMinutes: waitedMinutes(visit),
      reason: visit.status === 'holding' ? 'stuck_on_hold' : 'unattended',
      servicePrice: 5000,
      paidAmount: 5000,
    }));
    // The total is taken before the cut, so it tells how many need attention even when the limit
    // hides some.
    return new Envelope({ data: data.slice(0, Number(query.limit ?? 100)), pagination: { total: data.length } });
  },
  'POST /admin-ops/consultations/:id/cancel': ({ param }, world) => {
    const visit = visitOf(world, param('id'));
    // Read before the change below, which sets the status to 'refunded'. It tells whether this
    // call made the refund: cancelling a second time still succeeds, but answers false.
    const refunded = visit.paymentStatus !== 'refunded';
    changeVisit(visit, { status: 'cancelled', paymentStatus: 'refunded' });
    return { refunded };
  },
  'POST /admin-ops/consultations/:id/refund': ({ param }, world) => {
    const visit = visitOf(world, param('id'));
    // Unlike cancelling, a second refund is refused, and the visit is left as it was.
    if (visit.paymentStatus === 'refunded') throw new Refusal(409, 'This consultation has been refunded already.');
    changeVisit(visit, { paymentStatus: 'refunded' });
    return {};
  },
};
