import { Refusal, signedIn, type Asked } from '../../api';
import { nameOf } from '../../people';
import { admissionOf, type Admission } from '../../records/admissions';
import { now } from '../../records/when';
import type { World } from '../../world';

export const CHART = '/hospitals/:hospitalId/admissions/:admissionId';
export const STAY = '/hospitals/admissions/:admissionId';

/** The admission that a request names, in the hospital that it names. Nothing is written to one that has ended. */
export function chartOf(asked: Asked, world: World, { evenEnded = asked.method === 'GET' } = {}): Admission {
  signedIn(asked);
  const admission = admissionOf(world, asked.param('admissionId'));
  const { facilityId, status } = admission.stay;
  if (![facilityId, ''].includes(asked.param('hospitalId'))) throw new Refusal(404, 'Admission not found');
  if (status !== 'active' && !evenEnded) throw new Refusal(409, 'This admission has ended');
  return admission;
}

/** Who writes, and when. */
export const byline = (asked: Asked) => ({
  authorName: nameOf(signedIn(asked)),
  authorRole: signedIn(asked).user.role,
  createdAt: now(),
});

export function onTop<Entry>(list: Entry[], entry: Entry): Entry {
  list.unshift(entry);
  return entry;
}
