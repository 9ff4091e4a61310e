/** Patients sent from one facility to another, or to whichever takes them up. */
import { kept, type World } from '../world';
import { facilityNameOf } from './facilityProfiles';
import { patientOf, patients } from './patients';
import { hoursAgo, now } from './when';

export interface Referral {
  referralId: string;
  reference: string;
  patientId?: string;
  /**
   * Optional because a referral may come without a patient on record. The name and phone given by
   * the caller then stand, and otherwise win over the patient's own.
   */
  patientName?: string;
  patientPhone?: string;
  fromFacilityId?: string;
  fromFacilityName?: string;
  toFacilityId: string | null;
  toFacilityName: string | null;
  /**
   * Worked out with toFacilityName when the referral is made, so code that sets toFacilityId later
   * has to change both along with it.
   */
  openReferral: boolean;
  targetType?: string;
  specialty?: string;
  urgency: string;
  reason: string;
  clinicalSummary?: string;
  status: string;
  acceptedMode?: string;
  createdAt: string;
  acceptedAt?: string;
  updatedAt?: string;
}

/** The facilities that take up a referral to them without looking at it first. */
export const autoAccepting = kept(() => new Set<string>());

/**
 * Fills the gaps in what is known. Defaults stand before the spread, so known values win, while
 * facility names and openReferral come after it and always follow from the ids. "ref-3" gets a
 * reference ending in "0003".
 */
function referralOf(world: World, referralId: string, known: Partial<Referral>): Referral {
  const patient = patients(world).find(({ patientId }) => patientId === known.patientId);
  const toFacilityId = known.toFacilityId ?? null;
  return {
    referralId,
    reference: `QNM-REF-2026-${referralId.slice(4).padStart(4, '0')}`,
    patientName: patient?.name,
    patientPhone: patient?.phone,
    urgency: 'routine',
    reason: '',
    status: 'sent',
    createdAt: now(),
    ...known,
    fromFacilityName: facilityNameOf(world, known.fromFacilityId),
    toFacilityId,
    toFacilityName: facilityNameOf(world, toFacilityId) ?? null,
    openReferral: !toFacilityId,
  };
}

const SENT: [patient: string, from: string, to: string | null, specialty: string, reason: string, more?: object][] = [
  ['pat-7', 'fac-2', 'fac-1', 'Cardiology', 'Breathless at rest, ankles swollen for a week', { urgency: 'urgent' }],
  ['pat-14', 'fac-2', null, 'Orthopaedics', 'Knee injury at football, cannot bear weight'],
  ['pat-15', 'fac-1', 'fac-5', 'Chemistry', 'HbA1c and lipid profile before review'],
  ['pat-9', 'fac-2', 'fac-1', 'Obstetrics', 'Booking for delivery', { status: 'accepted', acceptedAt: hoursAgo(3) }],
];

/**
 * Each row is an hour older than the one before, which puts the newest first. The last row spreads
 * its extras over the defaults: created four hours ago, accepted three hours ago.
 */
export const referrals = kept((world) =>
  SENT.map(([patient, fromFacilityId, toFacilityId, specialty, reason, more], place) => {
    const { patientId } = patientOf(world, patient);
    const known = { patientId, fromFacilityId, toFacilityId, specialty, reason, createdAt: hoursAgo(place + 1) };
    return referralOf(world, `ref-${place + 1}`, { ...known, ...more });
  }),
);

export function addReferral(world: World, known: Partial<Referral>): Referral {
  const referral = referralOf(world, world.newId('ref'), known);
  // An open referral has no facility to look up, so it stays "sent" until somebody takes it up.
  if (referral.toFacilityId && autoAccepting(world).has(referral.toFacilityId)) {
    Object.assign(referral, { status: 'accepted', acceptedMode: 'auto', acceptedAt: now() });
  }
  // Goes to the front to keep the newest first. The caller gets the same object that is stored.
  referrals(world).unshift(referral);
  return referral;
}
