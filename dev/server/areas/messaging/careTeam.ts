/*
 * Lets staff list, answer and assign the messages that patients sent to their facility. The
 * threads are one list kept with the world, and handlers reach them through `ownOf`, so a thread
 * of another facility is reported as not found. Replying and assigning change the stored thread in
 * place, and assigning accepts just the people whom the assignable staff route offers.
 */
import { foundIn, type Area, type Asked, Refusal, signedIn } from '../../api';
import { type Account, accountNamed, FACILITIES, nameOf } from '../../people';
import { notify } from '../../records/notifications';
import { patientOf } from '../../records/patients';
import { daysAgo, hoursAgo, minutesAgo, now } from '../../records/when';
import { kept, type World } from '../../world';

/**
 * The code here uses three states: pending, responded and closed. A reply moves a thread to
 * responded, and a closed one takes no more replies.
 */
interface Thread {
  id: string;
  facilityId: string;
  patientId: string;
  subject: string;
  message: string;
  status: string;
  assignedToName?: string;
  createdAt: string;
  replies: { id: string; text: string; authorType: string; createdAt: string }[];
  /** By user id. */
  readAt: Record<string, string>;
}

/**
 * One thread in each state, all at the hospital, so staff of other facilities start with an empty
 * list.
 */
const threads = kept((): Thread[] => [
  {
    id: 'care-1',
    facilityId: FACILITIES.hospital.id,
    patientId: 'pat-16',
    subject: 'Dizziness since the new tablets',
    message: 'I feel dizzy when I stand up since I began the new pressure tablets. Should I go on taking them?',
    status: 'pending',
    createdAt: minutesAgo(25),
    replies: [],
    readAt: {},
  },
  {
    id: 'care-2',
    facilityId: FACILITIES.hospital.id,
    patientId: 'pat-15',
    subject: 'Fasting before my blood test',
    message: 'May I drink water on the morning of my sugar test?',
    status: 'responded',
    assignedToName: nameOf(accountNamed('nurse')),
    createdAt: hoursAgo(22),
    replies: [
      {
        id: 'reply-1',
        text: 'Yes, plain water is fine. No food after 10 pm.',
        authorType: 'staff',
        createdAt: hoursAgo(21),
      },
      { id: 'reply-2', text: 'Thank you, nurse.', authorType: 'patient', createdAt: hoursAgo(20) },
    ],
    readAt: {},
  },
  {
    id: 'care-3',
    facilityId: FACILITIES.hospital.id,
    patientId: 'pat-3',
    subject: 'Letter for my employer',
    message: 'Could I have a note for the two days I was away?',
    status: 'closed',
    createdAt: daysAgo(4),
    replies: [{ id: 'reply-3', text: 'It waits at the front desk.', authorType: 'staff', createdAt: daysAgo(3) }],
    readAt: {},
  },
]);

/**
 * The filter makes a new array of the same thread objects, so what a handler changes on one of
 * them stays changed.
 */
const ownOf = (asked: Asked, world: World) =>
  threads(world).filter(({ facilityId }) => facilityId === signedIn(asked).user.facilityId);

const threadOf = (asked: Asked, world: World) =>
  foundIn(ownOf(asked, world), ({ id }) => id === asked.param('id'), 'Message');

/**
 * The pattern isn't anchored: a role passes if it contains one of these words. The viewer is among
 * the results if their own role fits.
 */
const assignable = (viewer: Account, world: World) =>
  world.accounts.filter(
    ({ user }) => user.facilityId === viewer.user.facilityId && /doctor|nurse|midwife|pharmacist/.test(user.role),
  );

/**
 * The listing takes the `readAt` map out of each thread and sends the viewer's own entry alone,
 * which is undefined until they mark the thread as read. Without a status in the query, threads of
 * every state are listed.
 */
export const careTeamRoutes: Area = {
  'GET /staff/care-team/messages': (asked, world) =>
    ownOf(asked, world)
      .filter(({ status }) => !asked.query.status || status === asked.query.status)
      .map(({ readAt, ...thread }) => ({
        ...thread,
        patientName: patientOf(world, thread.patientId).name,
        readAtForViewer: readAt[signedIn(asked).user.userId],
      })),
  'POST /staff/care-team/messages/:id/mark-read': (asked, world) => {
    // Taken once, so that the stored time and the answered one are the same.
    const readAt = now();
    threadOf(asked, world).readAt[signedIn(asked).user.userId] = readAt;
    return { readAt };
  },
  'POST /staff/care-team/messages/:id/reply': (asked, world) => {
    const thread = threadOf(asked, world);
    // Must come before the push, or a refused reply would still be stored and the thread set to
    // responded.
    if (thread.status === 'closed') throw new Refusal(409, 'This conversation is closed');
    const text = String(asked.body.reply);
    thread.replies.push({ id: world.newId('reply'), text, authorType: 'staff', createdAt: now() });
    thread.status = 'responded';
    return {};
  },
  'PATCH /staff/care-team/messages/:id/assign': (asked, world) => {
    const thread = threadOf(asked, world);
    // Looks the person up among the assignable staff, so an id from another facility or with
    // another role is refused before the thread changes.
    const member = foundIn(
      assignable(signedIn(asked), world),
      ({ user }) => user.userId === asked.body.staffUserId,
      'Staff member',
    );
    // The thread keeps the name alone; the user id serves to address the notification.
    thread.assignedToName = nameOf(member);
    notify(world, member.user.userId, { type: 'care_team_message', title: 'A message is yours', body: thread.subject });
    return {};
  },
  'GET /staff/care-team/assignable-staff': (asked, world) =>
    assignable(signedIn(asked), world).map((member) => ({
      userId: member.user.userId,
      displayName: nameOf(member),
      role: member.user.role,
    })),
};
