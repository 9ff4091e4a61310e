/** What rings people's bells. */
import type { Account } from '../people';
import { kept, type World } from '../world';
import { daysAgo, hoursAgo, minutesAgo, now } from './when';

/**
 * Each record belongs to one user. News for several people is stored once for each of them, so
 * that one person's `read` mark leaves the others' alone.
 */
export interface Notification {
  notificationId: string;
  userId: string;
  type: string;
  title: string;
  body: string;
  referenceId?: string;
  /**
   * Copied by reference when `notify` tells several people, so they all share one object; replace
   * it rather than change it in place.
   */
  data?: Record<string, unknown>;
  read: boolean;
  createdAt: string;
}

/**
 * What the sender decides. Recipient, id, read mark and time are added by the code that stores the
 * news.
 */
type News = Pick<Notification, 'type' | 'title' | 'body' | 'referenceId' | 'data'>;

/** Whom it is for, by role, and how many minutes ago it came. */
const TODAY: [roles: RegExp, minutes: number, news: News][] = [
  [
    /^doctor$/,
    6,
    { type: 'patient_joined_queue', title: 'A patient is waiting', body: 'A walk-in has finished intake.' },
  ],
  [
    /^(doctor|nurse)$/,
    25,
    { type: 'care_team_message', title: 'A patient wrote to the care team', body: 'Dizziness since the new tablets' },
  ],
  [/^(nurse|receptionist)$/, 12, { type: 'walk_in', title: 'New walk-in', body: 'Vitals and history are due.' }],
  [
    /^(pharmacist|pharmacy_admin)$/,
    9,
    { type: 'prescription_routed', title: 'New prescription', body: 'Lagoon View Hospital sent a prescription.' },
  ],
  [/^lab_/, 18, { type: 'lab_order', title: 'New laboratory order', body: 'From Lagoon View Hospital.' }],
  [/^delivery_agent$/, 14, { type: 'delivery_assigned', title: 'A delivery is yours', body: 'From Alpha Pharmacy.' }],
];

/**
 * The times are functions so that they are worked out when a world's list is built, not when the
 * module loads. These entries go to every account, already read, and are appended unsorted after
 * today's, so they must stay older than those and newest first among themselves.
 */
const EARLIER: [createdAt: () => string, news: News][] = [
  [
    () => hoursAgo(20),
    { type: 'security_sign_in', title: 'New sign-in', body: 'Your account was opened on an Android tablet in Lagos.' },
  ],
  [() => daysAgo(3), { type: 'announcement', title: 'Maintenance on Sunday', body: 'From 2 to 3 am.' }],
];

/** Newest first. */
export const notifications = kept((world) =>
  world.accounts.flatMap(({ user: { userId, role } }): Notification[] =>
    [
      ...TODAY.filter(([roles]) => roles.test(role))
        .sort(([, one], [, other]) => one - other)
        .map(([, minutes, news]) => ({ ...news, read: false, createdAt: minutesAgo(minutes) })),
      ...EARLIER.map(([createdAt, news]) => ({ ...news, read: true, createdAt: createdAt() })),
    ].map((one, place) => ({ ...one, userId, notificationId: `note-${userId}-${place + 1}` })),
  ),
);

/** Tells one person, by their user id, or everybody who fits. The app finds the screen to open by `type`. */
export function notify(world: World, to: string | ((account: Account) => boolean), news: News): void {
  // A string is matched against the user id, while a function judges the whole account. If nobody
  // fits, the loop below does nothing and no error is raised.
  const told = world.accounts.filter(typeof to === 'string' ? ({ user }) => user.userId === to : to);
  for (const { user } of told) {
    const notificationId = world.newId('note');
    // Adding at the front keeps each user's own news newest first. The list as a whole is not in
    // order of time, since the seeds are grouped by account.
    notifications(world).unshift({ ...news, notificationId, userId: user.userId, read: false, createdAt: now() });
  }
}
