import type { SessionUser } from '@/core/session/sessionUser';

import { awaitsReview, reviewGate } from './moderation';

const request = (side: string) => ({
  isRequest: true,
  moderationStatus: `pending_${side}_admin_review`,
  senderFacilityId: 'from',
  targetFacilityId: 'to',
});

test.each<[string, SessionUser, boolean, string | undefined]>([
  ['sender', { role: 'hospital_admin', facilityId: 'from' }, true, 'outbound'],
  ['sender', { role: 'hospital_admin', facilityId: 'to' }, false, undefined],
  ['sender', { role: 'nurse', facilityId: 'from' }, false, undefined],
  ['sender', { role: 'nurse', facilityId: 'other', adminLevel: 'platform' }, false, 'outbound'],
  ['recipient', { role: 'nurse', facilityId: 'to', adminTier: 'site' }, true, 'inbound'],
  ['recipient', { role: 'cmo' }, true, 'inbound'],
  ['recipient', { role: 'lab_admin', facilityId: 'from' }, false, undefined],
  ['recipient', { role: 'laboratory_admin', facilityId: 'to' }, false, 'inbound'],
  ['recipient', { adminLevel: 'platform' }, false, undefined],
])('waiting at the %s, for %j: counted %s, gate %s', (side, user, isCounted, gate) => {
  expect([awaitsReview(request(side), user), reviewGate(request(side), user)]).toEqual([isCounted, gate]);
});
