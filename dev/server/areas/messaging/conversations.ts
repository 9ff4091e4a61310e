/*
 * Runs the staff's conversations, both team chats and requests between facilities, and the staff
 * directory. `sees` decides who may reach a conversation, for the list as well as for a single
 * one, and `shown` turns a stored one into its summary. A request passes the sender's review and
 * then the recipient's, and until it is approved it takes just its first message. Read positions
 * in `readSequences` tie it together: writing and the read route set them, and unread counts and
 * `readBy` are worked out from them.
 */
import { type Area, type Asked, found, foundIn, Refusal, signedIn } from '../../api';
import { type Account, accountNamed, FACILITIES, nameOf } from '../../people';
import { notify } from '../../records/notifications';
import { minutesAgo, now } from '../../records/when';
import { kept, type World } from '../../world';

/**
 * `readSequences` holds, by user id, how many messages from the start that person has read. With
 * three messages and a value of 2, the third is unread. The sender, target and moderation fields
 * are filled for requests between facilities, and team chats go without them.
 */
interface Conversation {
  conversationId: string;
  type: string;
  participants: string[];
  facilityId?: string;
  subject?: string;
  requestType?: string;
  senderFacilityId?: string;
  targetFacilityId?: string;
  moderationStatus?: string;
  readSequences: Record<string, number>;
  messages: { messageId: string; senderId: string; senderName: string; content: string; createdAt: string }[];
}

type Line = [by: string, minutes: number, content: string];

const { hospital, clinic, pharmacy, laboratory } = FACILITIES;

/**
 * Members and writers are given by the names that `accountNamed` takes. The lines of a
 * conversation must run from oldest to newest, because they are appended as they stand and the
 * last one is shown as the latest.
 */
const SEEDS: [members: string[], about: Partial<Conversation>, lines: Line[]][] = [
  [
    ['doctor', 'nurse'],
    { type: 'team', facilityId: hospital.id },
    [
      ['doctor', 42, 'Please repeat the pressure in bay 2 before I come.'],
      ['nurse', 31, '168/102 now, pulse 108. He is on oxygen.'],
      ['nurse', 4, 'The ECG is on your desk.'],
    ],
  ],
  [
    ['doctor', 'midwife'],
    { type: 'team', facilityId: hospital.id },
    [
      ['midwife', 300, 'Can you see two of my antenatal mothers after the round?'],
      ['doctor', 280, 'Yes, from one o’clock.'],
    ],
  ],
  [
    ['doctor', 'pharmacist'],
    request('Insulin glargine for a discharge', 'stock_inquiry', hospital, pharmacy, 'approved'),
    [
      ['doctor', 190, 'Do you have five pens for this evening?'],
      ['pharmacist', 150, 'We have eight. I have put five aside.'],
    ],
  ],
  [
    ['nurse'],
    request('Urine culture sent on', 'lab_split_referral', hospital, laboratory, 'pending_sender_admin_review'),
    [['nurse', 55, 'Our incubator is down until Monday. Can you take today’s cultures?']],
  ],
  [
    ['clinic-doctor'],
    request(
      'Bed for a child with pneumonia',
      'clinical_coordination',
      clinic,
      hospital,
      'pending_recipient_admin_review',
    ),
    [['clinic-doctor', 20, 'Six years old, saturation 91% in room air. First dose of antibiotics given.']],
  ],
];

/**
 * `SEEDS` calls this while the module loads, which works because a function declaration is
 * hoisted. As a `const` arrow down here it would throw.
 */
function request(subject: string, requestType: string, from: { id: string }, to: { id: string }, status: string) {
  const sides = { senderFacilityId: from.id, targetFacilityId: to.id };
  return { type: 'inter_facility', subject, requestType, moderationStatus: status, ...sides };
}

/**
 * The callback runs once there is a world to fill, after the module has loaded, so it can use
 * `opened` although that is declared further down. Ids count from one: the first seed becomes
 * chat-1.
 */
const conversations = kept((world) =>
  SEEDS.map(([members, about, lines], place) => {
    const participants = members.map((name) => accountNamed(name).user.userId);
    const conversation = opened(`chat-${place + 1}`, { participants, ...about });
    for (const [by, minutes, content] of lines)
      write(world, conversation, accountNamed(by), content, minutesAgo(minutes));
    return conversation;
  }),
);

/**
 * `known` is spread last and so overrides the defaults. The lists and the map are made anew on
 * each call, so conversations don't share them.
 */
const opened = (conversationId: string, known: Partial<Conversation>): Conversation => ({
  conversationId,
  type: 'team',
  participants: [],
  readSequences: {},
  messages: [],
  ...known,
});

function write(world: World, conversation: Conversation, by: Account, content: string, createdAt = now()) {
  const { userId } = by.user;
  const message = { messageId: world.newId('msg'), senderId: userId, senderName: nameOf(by), content, createdAt };
  // `push` returns the new length, so writers have read everything up to their own message. In the
  // first seed the doctor writes once and the nurse twice, which leaves the doctor at 1 and the
  // nurse at 3.
  conversation.readSequences[userId] = conversation.messages.push(message);
  return message;
}

/** Its members see it; a request also the sending facility, and the receiving one once it has been let out. */
function sees({ user }: Account, { participants, senderFacilityId, targetFacilityId, ...rest }: Conversation) {
  if (participants.includes(user.userId)) return true;
  if (rest.type !== 'inter_facility') return false;
  // While the sender's own review is pending, the receiving facility doesn't see the request.
  const isOut = rest.moderationStatus !== 'pending_sender_admin_review';
  // An account without a facility sees requests in whatever state they are.
  return !user.facilityId || user.facilityId === senderFacilityId || (isOut && user.facilityId === targetFacilityId);
}

/**
 * A conversation that the caller may not see gives the same refusal as one that doesn't exist.
 */
const conversationOf = (asked: Asked, world: World) =>
  foundIn(
    conversations(world),
    (one) => one.conversationId === asked.param('id') && sees(signedIn(asked), one),
    'Conversation',
  );

/**
 * Swaps the messages for counts and the latest line. Someone with no read position has all
 * messages unread: in the first seed, with three messages, the doctor at 1 has two unread and the
 * nurse at 3 has none. Participants who match no account are left out of the details and counts.
 */
function shown({ messages, ...conversation }: Conversation, world: World) {
  const members = world.accounts.filter(({ user }) => conversation.participants.includes(user.userId));
  const byMember = (value: (member: Account) => unknown) =>
    Object.fromEntries(members.map((member) => [member.user.userId, value(member)]));
  return {
    ...conversation,
    participantDetails: byMember((member) => ({ name: nameOf(member), role: member.user.role })),
    unreadCount: byMember(({ user }) => messages.length - (conversation.readSequences[user.userId] ?? 0)),
    messageSequence: messages.length,
    lastMessage: messages.at(-1)?.content,
    lastMessageAt: messages.at(-1)?.createdAt,
  };
}

/** By action: from which states it may be taken, and where it leads. */
const DECISIONS: Record<string, [from: RegExp, to: string]> = {
  approve_outbound: [/^pending_sender/, 'pending_recipient_admin_review'],
  approve_inbound: [/^pending_recipient/, 'approved'],
  reject: [/^pending/, 'rejected'],
};

/**
 * Dealt out by place in the account list, so a person keeps the same presence from one request to
 * the next. The sixth account starts over with the first value.
 */
const PRESENCES = ['in_consultation', 'available', 'offline', 'available', 'busy'];

/**
 * The caller is left out by comparing account objects, not ids. The role must match exactly, while
 * the search text may stand anywhere in the name, email or role, in either case. An empty search
 * lets everyone through.
 */
function directory(world: World, asked: Asked, belongs: (account: Account) => boolean) {
  const { role, search = '' } = asked.query;
  return world.accounts
    .filter((account) => account !== signedIn(asked) && belongs(account))
    .map((account) => {
      const { userId, email, facilityId, facilityName } = account.user;
      const status = PRESENCES[world.accounts.indexOf(account) % PRESENCES.length];
      const presence = { isOnline: status !== 'offline', status };
      return { userId, name: nameOf(account), email, role: account.user.role, facilityId, facilityName, presence };
    })
    .filter((entry) => !role || entry.role === role)
    .filter((entry) =>
      `${entry.name} ${entry.email} ${entry.role}`.toLowerCase().includes(search.trim().toLowerCase()),
    );
}

/**
 * Accounts without a facility count as belonging to the central one, so that they can be listed by
 * site and can send requests.
 */
const siteOf = ({ user }: Account) => user.facilityId ?? FACILITIES.central.id;

/**
 * The list is sorted by latest message, newest first. A conversation without messages counts as
 * written now, which puts a new one at the top.
 */
export const conversationRoutes: Area = {
  'GET /messages/conversations': (asked, world) =>
    conversations(world)
      .filter((one) => sees(signedIn(asked), one))
      .map((one) => shown(one, world))
      .sort((one, other) => (other.lastMessageAt ?? now()).localeCompare(one.lastMessageAt ?? now())),
  'POST /messages/conversations': (asked, world) => {
    const account = signedIn(asked);
    const { type, participantIds, facilityId, targetFacilityId, subject, requestType } = asked.body;
    // The caller is a member without having to be named, and anything but an array of ids is
    // ignored.
    const participants = [account.user.userId, ...(Array.isArray(participantIds) ? participantIds : [])];
    // A team chat that already holds everyone asked for is answered instead of a new one, even if
    // it has further members. Requests don't match here, so each makes its own conversation.
    const standing = conversations(world).find(
      (one) => type === 'team' && one.type === type && participants.every((id) => one.participants.includes(id)),
    );
    if (standing) return shown(standing, world);
    // An unknown facility matters for a request alone, where `found` refuses it before anything is
    // stored.
    const target = Object.values(FACILITIES).find(({ id }) => id === targetFacilityId);
    const about =
      type === 'team'
        ? { facilityId: String(facilityId) }
        : request(
            String(subject),
            String(requestType),
            { id: siteOf(account) },
            found(target, 'Partner facility'),
            'pending_sender_admin_review',
          );
    const conversation = opened(world.newId('chat'), { participants, ...about });
    conversations(world).push(conversation);
    return shown(conversation, world);
  },
  'GET /messages/conversations/:id': (asked, world) => {
    const conversation = conversationOf(asked, world);
    // Positions count from one and places from zero, so a reader at 2 has read the messages at
    // places 0 and 1.
    const readers = Object.entries(conversation.readSequences);
    return {
      conversation: shown(conversation, world),
      messages: conversation.messages.map((message, place) => ({
        ...message,
        readBy: readers.filter(([, upTo]) => upTo > place).map(([userId]) => userId),
      })),
    };
  },
  'POST /messages/conversations/:id/read': (asked, world) => {
    // Expects the `messageSequence` that `shown` gave out, since unread counts are the number of
    // messages minus this value.
    conversationOf(asked, world).readSequences[signedIn(asked).user.userId] = Number(asked.body.messageSequence);
    return {};
  },
  'POST /messages/conversations/:id/messages': (asked, world) => {
    const account = signedIn(asked);
    const conversation = conversationOf(asked, world);
    // Team chats have no moderation status; the default lets them through the test below.
    const { conversationId, participants, moderationStatus = 'approved', messages } = conversation;
    // The first message is the request itself: the reviewers decide on it.
    if (moderationStatus !== 'approved' && messages.length) throw new Refusal(409, 'This request is not approved');
    const content = String(asked.body.content);
    // Goes to the other participants. Those who see a request just through their facility aren't
    // notified.
    notify(world, (other) => other !== account && participants.includes(other.user.userId), {
      type: 'team_message',
      title: nameOf(account),
      body: content,
      data: { conversationId },
    });
    return write(world, conversation, account, content);
  },
  'POST /messages/conversations/:id/moderate': (asked, world) => {
    const conversation = conversationOf(asked, world);
    const [from, to] = found(DECISIONS[String(asked.body.action)], 'Action');
    // Each step can be taken once: after `approve_outbound` the state starts with
    // `pending_recipient`, which the same action no longer accepts. A team chat has no state, so
    // each action on it is refused.
    if (!from.test(conversation.moderationStatus ?? '')) throw new Refusal(409, 'This request was already reviewed');
    conversation.moderationStatus = to;
    return shown(conversation, world);
  },

  'GET /staff-directory/facility/:id/staff': (asked, world) =>
    directory(world, asked, (account) => siteOf(account) === asked.param('id')),
  'GET /staff-directory/care-network': (asked, world) =>
    directory(
      world,
      asked,
      (account) => account.appointments.length > 0 && siteOf(account) !== siteOf(signedIn(asked)),
    ).map((entry) => ({
      ...entry,
      networkScope: entry.facilityId === FACILITIES.central.id ? 'central_pool' : 'shared_care',
    })),
  'GET /staff-directory/roles': () => [
    { value: 'doctor', label: 'Doctors' },
    { value: 'nurse', label: 'Nurses' },
    { value: 'midwife', label: 'Midwives' },
    { value: 'pharmacist', label: 'Pharmacists' },
    { value: 'receptionist', label: 'Front desk' },
  ],
};
