/** The support desk: its tickets, and where they can be handed on to. */
import { foundIn, signedIn, type Area, type Asked } from '../../api';
import { nameOf, type Account } from '../../people';
import { facilityNameOf, facilityProfiles } from '../../records/facilityProfiles';
import { patientOf } from '../../records/patients';
import { hoursAgo, now } from '../../records/when';
import { kept, type World } from '../../world';
import { accountWith } from './administration';

interface Ticket {
  ticketId: string;
  status: string;
  messages: object[];
  /**
   * Leaves room for the fields that routes add later, such as routedToFacilityId or
   * clinicalEscalation, and for whatever a PATCH sends.
   */
  [more: string]: unknown;
}

/**
 * The order must match the destructuring in tickets. All six are strings, so two swapped columns
 * would still pass the type check.
 */
const ASKED: [
  patientId: string,
  channel: string,
  status: string,
  site: string,
  subject: string,
  description: string,
][] = [
  ['pat-16', 'whatsapp', 'open', 'fac-3', 'My delivery is late', 'The rider was due at noon and has not called.'],
  ['pat-9', 'email', 'in_progress', 'fac-1', 'Receipt for my insurer', 'I need a stamped receipt for last week.'],
  ['pat-4', 'chat', 'resolved', 'fac-5', 'Cannot sign in', 'The code never reaches my new phone.'],
];

/**
 * Needs the world, since the requester's details are read from the patient's record instead of
 * being repeated in the rows. The third row has place 2 and becomes ticket-3, SUP-2043, created 1
 * + 5 * 2 = 11 hours ago.
 */
const tickets = kept((world) =>
  ASKED.map(([requesterId, channel, status, site, subject, description], place): Ticket => {
    // Only the contact that fits the channel is put on the ticket: the phone for whatsapp, the
    // address for email, and neither for chat.
    const { name, phone, email } = patientOf(world, requesterId);
    return {
      ticketId: `ticket-${place + 1}`,
      ticketNumber: `SUP-${2041 + place}`,
      channel,
      status,
      subject,
      description,
      requesterId,
      requesterName: name,
      requesterPhone: channel === 'whatsapp' ? phone : undefined,
      requesterEmail: channel === 'email' ? email : undefined,
      targetFacilityId: site,
      targetFacilityName: facilityNameOf(world, site),
      targetFacilityCity: 'Lagos',
      createdAt: hoursAgo(1 + 5 * place),
      messages: [],
    };
  }),
);

/**
 * Serves as the handler for reading one ticket and as the lookup for the routes that change one.
 * Those write straight onto the object it returns.
 */
const ticketOf = ({ param }: Asked, world: World) =>
  foundIn(tickets(world), ({ ticketId }) => ticketId === param('id'), 'Ticket');
/**
 * Cuts an account down to what the routing lists and a message's sender need, so that passwords
 * and other fields stay out of the answers.
 */
const person = (account: Account) => ({ userId: account.user.userId, name: nameOf(account), role: account.user.role });

export const supportArea: Area = {
  'GET /support/tickets': ({ query }, world) =>
    tickets(world).filter(({ status }) => !query.status || status === query.status),
  'GET /support/tickets/stats': (_, world) => {
    // Active means anything but resolved, so it includes tickets in progress and escalated ones.
    // The three tickets at the start give 2 active, 1 open, 0 escalated and 1 resolved.
    const count = (wanted: string) => tickets(world).filter(({ status }) => status === wanted).length;
    return {
      active: tickets(world).length - count('resolved'),
      open: count('open'),
      escalated: count('escalated'),
      resolved: count('resolved'),
    };
  },
  'GET /support/tickets/:id': ticketOf,
  'PATCH /support/tickets/:id': (asked, world) => Object.assign(ticketOf(asked, world), asked.body),
  'POST /support/tickets/:id/messages': (asked, world) => {
    const ticket = ticketOf(asked, world);
    // The sender is taken from the signed-in account, not from the body.
    const { userId, name } = person(signedIn(asked));
    ticket.messages.push({
      messageId: world.newId('message'),
      senderId: userId,
      senderName: name,
      timestamp: now(),
      content: asked.body.content,
    });
    // When syncWhatsApp is missing or false, Object.assign ignores that argument and an earlier
    // delivery status stays as it was. The answer is the whole ticket, with the new message in it.
    return Object.assign(ticket, asked.body.syncWhatsApp && { lastOutboundDeliveryStatus: 'delivered' });
  },
  'GET /support/tickets/:id/routing-options': ({ query }, world) => ({
    facilities: facilityProfiles(world).map(({ facilityId, name }) => ({ facilityId, name })),
    facilityAdmins: world.accounts
      .filter(({ user }) => query.facilityId && user.facilityId === query.facilityId && user.role.endsWith('admin'))
      .map(person),
    doctors: world.accounts.filter(({ user }) => user.role === 'doctor').map(person),
  }),
  'POST /support/tickets/:id/forward-to-facility': (asked, world) => {
    const { facilityId } = asked.body;
    // Only the routing fields change: the ticket keeps its status and its original
    // targetFacilityId.
    return Object.assign(ticketOf(asked, world), {
      routedToFacilityId: facilityId,
      routedToFacilityName: facilityNameOf(world, facilityId),
    });
  },
  'POST /support/tickets/:id/escalate-clinical': (asked, world) => {
    const { targetDoctorId } = asked.body;
    // The name comes after the spread, so the one looked up replaces any that was sent. Without a
    // targetDoctorId no account is looked up. The lookup also runs before the ticket is touched,
    // so if it throws, the status stays unchanged.
    const clinicalEscalation = {
      ...asked.body,
      targetDoctorName: targetDoctorId && nameOf(accountWith(world, targetDoctorId)),
    };
    // 'escalated' is the status that the stats count under that name. A second escalation replaces
    // the details of the first.
    return Object.assign(ticketOf(asked, world), { status: 'escalated', clinicalEscalation });
  },
  'GET /support/task-assignments/targets': () => ({
    targets: [
      { role: 'cs_admin', label: 'Customer service lead' },
      { role: 'cmo', label: 'Chief Medical Officer' },
    ],
  }),
  'POST /support/task-assignments': (_, world) => ({ taskId: world.newId('task') }),
  'GET /support/cs/agents': (_, world) =>
    world.accounts
      .filter(({ user }) => ['support', 'customer_service', 'cs_admin'].includes(user.role))
      .map(({ user: { userId, email, role, status, profile } }, place) => ({
        userId,
        email,
        role,
        status,
        ...profile,
        activeTickets: place,
        mfaEnrolled: place > 0,
        passkeyCount: place % 2,
      })),
  'POST /it/users/:id/revoke-remote-access': ({ param }, world) => {
    // Changes the same status field as the administration's route, so the suspension shows in the
    // user list and among the agents. No code is asked for here, whatever the role.
    accountWith(world, param('id')).user.status = 'suspended';
    return {};
  },
};
