/** Shifts, cover and leave. */
import { found, foundIn, signedIn, type Area, type Asked } from '../../api';
import { accountNamed } from '../../people';
import { dayIn } from '../../records/when';
import { kept, type World } from '../../world';

/**
 * The shape that swaps and leave share, so that listing and deciding work for both. Anything
 * beyond these fields is unknown to the type, which is why toStaffUserId passes through String
 * later.
 */
interface RotaRequest {
  id: string;
  facilityId?: string;
  requestedBy: string;
  status: string;
  [more: string]: unknown;
}

/** Everybody at a facility works tomorrow, and a night later in the week. */
const shifts = kept((world) =>
  world.accounts
    .filter(({ user }) => user.facilityId)
    .flatMap(({ user: { userId, facilityId, role } }) =>
      [
        { date: dayIn(1), startTime: '08:00', endTime: '16:00', shiftType: 'regular' },
        { date: dayIn(4), startTime: '20:00', endTime: '08:00', shiftType: 'on_call' },
      ].map((when, place) => ({
        ...when,
        shiftId: `shift-${userId}-${place + 1}`,
        staffUserId: userId,
        facilityId,
        role,
        area: 'Main block',
        status: 'scheduled',
      })),
    ),
);

/**
 * Takes an unknown id because a swap's shiftId is read through the open part of RotaRequest.
 */
const shiftOf = (world: World, id: unknown) => foundIn(shifts(world), ({ shiftId }) => shiftId === id, 'Shift');

/**
 * Makes a pending request out of a shift. The shift's fields are spread first, so that 'pending'
 * replaces its 'scheduled', and its facilityId comes along for the facility's list. The date and
 * times are a copy taken at this moment.
 */
function swapFor(world: World, id: string, shiftId: string, reason: unknown): RotaRequest {
  // The holder is taken out of the copy and returns as fromStaffUserId and as the one who asks.
  const { staffUserId, ...shift } = shiftOf(world, shiftId);
  return {
    ...shift,
    id,
    substitutionId: id,
    fromStaffUserId: staffUserId,
    requestedBy: staffUserId,
    status: 'pending',
    reason,
  };
}

/**
 * The ending -2 picks the night shift, so this depends on how shifts builds its ids.
 */
const swaps = kept((world) => [
  swapFor(world, 'swap-1', `shift-${accountNamed('clinic-nurse').user.userId}-2`, 'My sister is getting married'),
]);

/**
 * The id stands under two names: decide searches by id, while leaveId is there for the answer.
 */
const leave = kept((): RotaRequest[] => {
  const { userId, facilityId } = accountNamed('nurse').user;
  const days = { leaveType: 'study', startDate: dayIn(20), endDate: dayIn(24) };
  return [
    {
      ...days,
      id: 'leave-1',
      leaveId: 'leave-1',
      facilityId,
      staffUserId: userId,
      requestedBy: userId,
      status: 'pending',
    },
  ];
});

type Requests = (world: World) => RotaRequest[];

/**
 * With any text in mine the caller sees the requests they made themselves, otherwise those of
 * their facility whoever made them.
 */
const listed = (requests: Requests) => (asked: Asked, world: World) => {
  const { userId, facilityId } = signedIn(asked).user;
  return requests(world).filter((request) =>
    asked.query.mine ? request.requestedBy === userId : request.facilityId === facilityId,
  );
};

/**
 * Maps the last word of the path to the status that is stored.
 */
const DECISIONS: Record<string, string> = { approve: 'approved', deny: 'denied', cancel: 'cancelled' };

/**
 * Merges the body into the request, then sets the status last so that the path decides it and not
 * the body. This is also how toStaffUserId can arrive with an approval. The decision is looked up
 * before anything is written.
 */
function decide(requests: Requests, { param, body }: Asked, world: World): RotaRequest {
  const request = foundIn(requests(world), ({ id }) => id === param('id'), 'Request');
  return Object.assign(request, body, { status: found(DECISIONS[param('decision')], 'Decision') });
}

export const rotaArea: Area = {
  'GET /enterprise-scheduling/shifts': (asked, world) =>
    shifts(world).filter(({ staffUserId }) => staffUserId === signedIn(asked).user.userId),
  'POST /enterprise-scheduling/shifts/:id/substitute': ({ param, body }, world) => {
    // Newest first, which is why the next line returns the first entry.
    swaps(world).unshift(swapFor(world, world.newId('swap'), param('id'), body.reason));
    return swaps(world)[0];
  },
  'GET /enterprise-scheduling/substitutions': listed(swaps),
  'PATCH /enterprise-scheduling/substitutions/:id/:decision': (asked, world) => {
    const swap = decide(swaps, asked, world);
    // An approval hands over the shift itself, so from then on it appears in the other person's
    // own list. Denying or cancelling leaves the shift alone.
    if (swap.status === 'approved') shiftOf(world, swap.shiftId).staffUserId = String(swap.toStaffUserId);
    return swap;
  },
  'GET /enterprise-scheduling/leave': listed(leave),
  'POST /enterprise-scheduling/leave': (asked, world) => {
    // Holder and facility come from the signed-in account and are written after the body, so they
    // override whatever the body says.
    const { userId, facilityId } = signedIn(asked).user;
    const id = world.newId('leave');
    leave(world).unshift({
      ...asked.body,
      id,
      leaveId: id,
      facilityId,
      staffUserId: userId,
      requestedBy: userId,
      status: 'pending',
    });
    return leave(world)[0];
  },
  'PATCH /enterprise-scheduling/leave/:id/:decision': (asked, world) => decide(leave, asked, world),
};
