/*
 * Times a video call by noting its start when a token is asked for and writing mode and length
 * onto the visit when the room ends; joining, leaving and switching mode change nothing here.
 */
import { type Area, type Asked, signedIn } from '../../api';
import { changeVisit, visitOf } from '../../records/visits';
import { now } from '../../records/when';
import { kept, type World } from '../../world';

/** The calls under way, by consultation. */
const rooms = kept(() => new Map<string, { callMode: unknown; openedAt: number }>());

/**
 * Accepts a room id as well as a consultation id: `room-con-6` and `con-6` both lead to `con-6`.
 */
const consultationOf = (asked: Asked, world: World) => visitOf(world, asked.param('id').replace('room-', ''));

export const callHandlers: Area = {
  'POST /account/firebase-token': (asked) => ({ token: `realtime-${signedIn(asked).user.userId}` }),
  // Both sides are on one network.
  'GET /video/ice-servers': () => ({ iceServers: [] }),
  'POST /video/consultations/:id/video-token': (asked, world) => {
    const { consultationId } = consultationOf(asked, world);
    const { callMode } = asked.body;
    rooms(world).set(consultationId, { callMode, openedAt: Date.now() });
    return { roomId: `room-${consultationId}`, callMode };
  },
  'POST /video/rooms/:id/join': () => ({}),
  'POST /video/rooms/:id/leave': () => ({}),
  'POST /video/rooms/:id/switch-mode': () => ({}),
  'POST /video/rooms/:id/end': (asked, world) => {
    const visit = consultationOf(asked, world);
    // A room ended without a token request has no entry, so the mode is undefined and the length
    // comes out as 0 seconds.
    const { callMode: mode, openedAt = Date.now() } = rooms(world).get(visit.consultationId) ?? {};
    const durationSeconds = Math.round((Date.now() - openedAt) / 1000);
    changeVisit(visit, { lastCallDetails: { mode, durationSeconds, endedAt: now() } });
    return {};
  },
};
