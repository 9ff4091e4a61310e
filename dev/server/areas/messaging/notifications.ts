/*
 * Serves the signed-in user's notifications and their settings. Reading, counting and marking go
 * through `ownOf`, so nobody reaches the entries of another user. The token routes accept the call
 * and store nothing.
 */
import { type Area, type Asked, Refusal, signedIn } from '../../api';
import { notifications, notify } from '../../records/notifications';
import { kept, type World } from '../../world';

/**
 * By user id. Someone who has saved nothing is answered with an empty object.
 */
const preferences = kept(() => new Map<string, Record<string, unknown>>());

const ownOf = (asked: Asked, world: World) =>
  notifications(world).filter(({ userId }) => userId === signedIn(asked).user.userId);

export const notificationRoutes: Area = {
  'POST /notifications/token': () => ({}),
  'DELETE /notifications/token': () => ({}),
  'GET /notifications': (asked, world) =>
    ownOf(asked, world)
      .slice(0, Number(asked.query.limit ?? 50))
      .map((one) => ({ ...one, id: one.notificationId })),
  'GET /notifications/unread-count': (asked, world) => ({
    count: ownOf(asked, world).filter(({ read }) => !read).length,
  }),
  'PATCH /notifications/:id/read': (asked, world) => {
    // A push may be of something that the inbox doesn't keep.
    const one = ownOf(asked, world).find(({ notificationId }) => notificationId === asked.param('id'));
    if (one) one.read = true;
    return {};
  },
  'PATCH /notifications/read-all': (asked, world) => {
    for (const one of ownOf(asked, world)) one.read = true;
    return {};
  },
  'GET /notifications/preferences': (asked, world) => preferences(world).get(signedIn(asked).user.userId) ?? {},
  'PUT /notifications/preferences': (asked, world) => {
    const { userId } = signedIn(asked).user;
    // A clock that wasn't sent isn't checked, so other settings can be saved alone.
    const clocks = [asked.body.quietHoursStart, asked.body.quietHoursEnd].filter((clock) => clock !== undefined);
    // Two digits are needed on both sides: 07:30 and 23:59 pass, 7:30 and 24:00 don't.
    if (!clocks.every((clock) => /^([01]\d|2[0-3]):[0-5]\d$/.test(String(clock)))) {
      throw new Refusal(400, 'Quiet hours must be given as HH:MM', 'VALIDATION_ERROR');
    }
    // The new values are laid over the saved ones, so settings left out of the request stay as
    // they were.
    return preferences(world)
      .set(userId, { ...preferences(world).get(userId), ...asked.body })
      .get(userId);
  },
  'POST /notifications/test-push': (asked, world) => {
    notify(world, signedIn(asked).user.userId, { type: 'test_push', title: 'Test', body: 'Alerts reach you.' });
    return { message: 'Test notification sent.' };
  },
};
