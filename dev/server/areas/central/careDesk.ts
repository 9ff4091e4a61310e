/** The hub's care desk, and escalations at the facilities. */
import { foundIn, Envelope, signedIn, type Area, type Asked } from '../../api';
import { nameOf } from '../../people';
import { facilityNameOf } from '../../records/facilityProfiles';
import { minutesAgo, now } from '../../records/when';
import { kept, type World } from '../../world';

/**
 * Each row's place gives its id and age: the third has place 2, so it becomes desk-3, created 40 +
 * 95 * 2 = 230 minutes ago. The hub's overview counts the open ones from this same list.
 */
export const deskTickets = kept(() =>
  [
    ['Prescription has not arrived', 'Wale Akintola', 'Delivery', 'open', 'high'],
    ['Charged twice for one consultation', 'Mercy Tarka', 'Billing', 'open', 'urgent'],
    ['Cannot join the video call', 'Bashir Lamido', 'App', 'in_progress', 'normal'],
    ['Asks for a copy of her results', 'Nneka Onuoha', 'Records', 'resolved', 'normal'],
  ].map(([subject, requesterName, category, status, priority], place) => ({
    ticketId: `desk-${place + 1}`,
    subject,
    requesterName,
    category,
    status,
    priority,
    createdAt: minutesAgo(40 + 95 * place),
  })),
);

/**
 * Without as const each row would be a plain array of string | number, and ageMinutes would no
 * longer be known as a number. raisedAt is derived from ageMinutes, which itself stays at the
 * figure given here.
 */
const escalations = kept(() =>
  (
    [
      ['fac-1', 'Hadiza Usman', 'Early warning score of 7', 'critical', 2, 48],
      ['fac-1', 'Yetunde Afolabi', 'Labour review overdue', 'high', 1, 12],
      ['fac-7', 'Comfort Etim', 'Fall not yet reviewed', 'high', 0, 1600],
    ] as const
  ).map(([facilityId, patientName, policyName, severity, tier, ageMinutes], place) => ({
    instanceId: `escalation-${place + 1}`,
    facilityId,
    patientName,
    policyName,
    severity,
    tier,
    ageMinutes,
    raisedAt: minutesAgo(ageMinutes),
    status: 'open',
  })),
);

/**
 * An acknowledged escalation still counts as unresolved and stays listed. A resolved one drops out
 * here, so it can be neither acknowledged nor resolved again.
 */
const unresolved = (world: World) => escalations(world).filter(({ status }) => status !== 'resolved');
const escalationOf = ({ param }: Asked, world: World) =>
  foundIn(unresolved(world), ({ instanceId }) => instanceId === param('id'), 'Escalation');

export const careDeskArea: Area = {
  'GET /central/tickets': ({ query }, world) => {
    const tickets = deskTickets(world).filter(({ status }) => query.status === 'all' || status === query.status);
    // The cursor is an offset sent as text. With 4 tickets and a limit of 2, the first page covers
    // 0 to 2 and hands out '2'; the next ends at 4, which is not below the length, so nextCursor
    // is null and paging stops.
    const from = Number(query.cursor ?? 0);
    const to = from + Number(query.limit ?? 25);
    return new Envelope({ data: tickets.slice(from, to), nextCursor: to < tickets.length ? String(to) : null });
  },
  'PATCH /central/tickets/:id': (asked, world) => {
    const ticket = foundIn(deskTickets(world), ({ ticketId }) => ticketId === asked.param('id'), 'Ticket');
    const me = signedIn(asked);
    const { assignedTo } = asked.body;
    // Any truthy assignedTo makes the signed-in person the holder, whatever id was sent. A falsy
    // one, such as null, is written to both fields and so clears the holder.
    const holder = { assignedTo: assignedTo && me.user.userId, assignedToName: assignedTo && nameOf(me) };
    // holder comes last so that it replaces the raw assignedTo from the body. When the body has no
    // assignedTo the last argument is false, which Object.assign ignores, and the present holder
    // stays.
    return Object.assign(ticket, asked.body, assignedTo !== undefined && holder);
  },

  'GET /escalations/platform/summary': (_, world) =>
    unresolved(world).map(({ instanceId, facilityId, status, tier, ageMinutes }) => ({
      instanceId,
      facilityId,
      facilityName: facilityNameOf(world, facilityId),
      assignee: tier ? { label: 'Doctor on call' } : null,
      status,
      tier,
      tierCount: 3,
      ageMinutes,
    })),
  'GET /escalations/:facilityId/open': ({ param }, world) =>
    unresolved(world).filter(({ facilityId }) => facilityId === param('facilityId')),
  'POST /escalations/:facilityId/instances/:id/acknowledge': (asked, world) =>
    Object.assign(escalationOf(asked, world), { status: 'acknowledged', acknowledgedAt: now() }),
  'POST /escalations/:facilityId/instances/:id/resolve': (asked, world) =>
    Object.assign(escalationOf(asked, world), { status: 'resolved', resolution: asked.body.reason }),
};
