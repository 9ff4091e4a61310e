/** Referrals between facilities, and the next steps proposed after a consultation. */
import { foundIn, Refusal, signedIn, type Area, type Asked } from '../../api';
import { addAppointment, momentOf, suggestions } from '../../records/appointments';
import { identityOf } from '../../records/identities';
import { patientOf } from '../../records/patients';
import { addReferral, autoAccepting, referrals } from '../../records/referrals';
import { dayIn, now } from '../../records/when';
import type { World } from '../../world';

const siteOf = (asked: Asked) => signedIn(asked).user.facilityId ?? '';

/**
 * A referral with a target is offered to that site alone; one without is offered to all but its
 * sender. An open referral from fac-1 is thus seen by fac-3 but not by fac-1. Accepting fills in
 * toFacilityId, which takes it away from the other sites.
 */
const offeredTo = (asked: Asked, world: World) =>
  referrals(world).filter(({ toFacilityId, fromFacilityId }) =>
    toFacilityId ? toFacilityId === siteOf(asked) : fromFacilityId !== siteOf(asked),
  );

/**
 * Searching only what is offered keeps a site from answering a referral meant for another. Only
 * 'sent' can be answered, and both routes call this before they write, so a second answer gets the
 * 409 and the first one stands.
 */
function waitingReferral(asked: Asked, world: World) {
  const referral = foundIn(offeredTo(asked, world), ({ referralId }) => referralId === asked.param('id'), 'Referral');
  if (referral.status !== 'sent') throw new Refusal(409, 'This referral has been answered already.');
  return referral;
}

const suggestionOf = ({ param }: Asked, world: World) =>
  foundIn(suggestions(world), ({ id }) => id === param('id'), 'Suggestion');

/**
 * Lets numbers match however they are written: +234 800 000 0001 and 0800 000 0001 both come down
 * to 8000000001, as spaces, signs and whatever precedes the last ten digits are dropped.
 */
const lastDigits = (phone: unknown) => String(phone).replace(/\D/g, '').slice(-10);

export const referralsArea: Area = {
  'POST /referrals': ({ body }, world) => addReferral(world, body),
  'GET /referrals': ({ query }, world) =>
    referrals(world).filter(({ fromFacilityId }) => fromFacilityId === query.facilityId),
  'GET /referrals/marketplace': offeredTo,
  'GET /referrals/marketplace/stats': (asked, world) => {
    // Counts within what this site is offered, so an open referral that another site has accepted
    // no longer figures here.
    const count = (wanted: string) => offeredTo(asked, world).filter(({ status }) => status === wanted).length;
    return {
      pending: count('sent'),
      accepted: count('accepted'),
      completed: count('completed'),
      avgResponseTimeMinutes: 42,
    };
  },
  'POST /referrals/:id/accept': (asked, world) =>
    Object.assign(waitingReferral(asked, world), {
      status: 'accepted',
      acceptedAt: now(),
      toFacilityId: siteOf(asked),
      toFacilityName: signedIn(asked).user.facilityName,
    }),
  'POST /referrals/:id/decline': (asked, world) =>
    Object.assign(waitingReferral(asked, world), { status: 'declined', updatedAt: now() }),
  'GET /referrals/preferences': (asked, world) => ({ autoAccept: autoAccepting(world).has(siteOf(asked)) }),
  'PATCH /referrals/preferences': (asked, world) => {
    // Picks the method by name; switching on twice or off twice leaves the same state as doing it
    // once.
    autoAccepting(world)[asked.body.auto_accept ? 'add' : 'delete'](siteOf(asked));
    return { autoAccept: asked.body.auto_accept };
  },
  'POST /referrals/status-lookup': ({ body }, world) =>
    referrals(world)
      .filter(({ reference, patientId, patientPhone }) => {
        // An mrn takes precedence over a phone, and a phone over a reference. Referrals without a
        // patientId are passed over before an identity is looked up. Matches then lose the
        // patient's name, phone and clinical details, and only the rest is returned.
        if (body.mrn) return !!patientId && identityOf(world, patientId).mrn === body.mrn;
        return body.phone ? lastDigits(patientPhone) === lastDigits(body.phone) : reference === body.reference;
      })
      .map(({ patientName, patientPhone, reason, specialty, clinicalSummary, ...summary }) => summary),

  'GET /follow-up-suggestions': ({ query }, world) =>
    suggestions(world)
      .filter(({ status }) => status === query.status)
      .map((proposed) => ({ ...proposed, patientName: patientOf(world, proposed.patientId).name })),
  'PATCH /follow-up-suggestions/:id/dismiss': (asked, world) =>
    Object.assign(suggestionOf(asked, world), { status: 'dismissed' }),
  'PATCH /follow-up-suggestions/:id/confirm': (asked, world) => {
    const proposed = suggestionOf(asked, world);
    // Without a date the proposal is set two weeks ahead. What remains in more is used for a
    // referral only.
    const { action, date = dayIn(14), ...more } = asked.body;
    const known = { patientId: proposed.patientId, reason: proposed.suggestion.reason ?? '' };
    const startAt = momentOf(String(date), '10:00');
    // Refused before anything is added, so the suggestion keeps its status and can be confirmed
    // again. The date is checked for a referral too, though only a booking uses startAt.
    if (!startAt) throw new Refusal(400, 'There is no such date.');
    // Every action other than 'book' makes a referral. There the order of the spreads matters: the
    // body may override the known reason, but fromFacilityId comes last and is always taken from
    // the signed-in account.
    if (action === 'book') addAppointment(world, { ...known, facilityId: siteOf(asked) || 'fac-1', startAt });
    else addReferral(world, { ...known, ...more, fromFacilityId: siteOf(asked) || undefined });
    // Marked last, once the appointment or referral has been added.
    return Object.assign(proposed, { status: 'confirmed' });
  },
};
