/** What is established of who each patient is, and what they have chosen for their account. */
import { kept, type World } from '../world';
import { patientOf } from './patients';

export interface Identity {
  mrn: string;
  phoneVerified: boolean;
  /**
   * Separate from `hasFacePhoto`: the seeded patients have the flag without a URL.
   */
  facePhotoUrl?: string;
  hasFacePhoto: boolean;
  physicalIdVerified: boolean;
  /** Set once the national register has vouched for them. */
  ninLast4?: string;
  isSuspended: boolean;
  address?: unknown;
  emergencyContact?: unknown;
  preferences: Record<string, unknown>;
  primaryFacilityId?: unknown;
  insurance: unknown[];
}

/** "pat-2" has no face photo yet, and "pat-14" is suspended. */
const SEEDS: Record<string, Partial<Identity>> = {
  'pat-1': { physicalIdVerified: true, insurance: [{ provider: 'Lagoon Health HMO', policyNumber: 'LH-204817' }] },
  'pat-2': { hasFacePhoto: false },
  'pat-4': { ninLast4: '4821' },
  'pat-13': { hasFacePhoto: false, phoneVerified: false },
  'pat-14': { isSuspended: true },
};

const identities = kept(() => new Map<string, Identity>());

/**
 * Gives the patient's one stored identity and makes it on the first call, so callers may change
 * what they get. The patient is looked up first, and the id from that record is the key.
 */
export function identityOf(world: World, id: unknown): Identity {
  const { patientId } = patientOf(world, id);
  // Relies on ids of the form "pat-" and a number: "pat-2" gives 2, and the record number
  // QM-10002.
  const number = Number(patientId.replace('pat-', ''));
  // Numbers under 1000 start with a confirmed phone and a face photo, unless `SEEDS` says
  // otherwise. Higher ones start with neither, and so at tier 0.
  const isSeeded = number < 1000;
  // The seed comes last to override the defaults. It is cloned because `SEEDS` outlives a world,
  // and a shared `insurance` array would carry changes over. A patient without a seed gives
  // `undefined`, which spreads to nothing.
  const identity = identities(world).get(patientId) ?? {
    mrn: `QM-${10_000 + number}`,
    phoneVerified: isSeeded,
    hasFacePhoto: isSeeded,
    physicalIdVerified: false,
    isSuspended: false,
    preferences: {},
    insurance: [],
    ...structuredClone(SEEDS[patientId]),
  };
  identities(world).set(patientId, identity);
  return identity;
}

/**
 * Phone and face photo come first: without both, the tier is 0 whatever else is known. After that
 * the national number gives 3 even if no physical ID was checked, a physical ID gives 2, and
 * neither gives 1. So "pat-4" is at 3, "pat-1" at 2 and "pat-2" at 0.
 */
export function tierOf({ phoneVerified, hasFacePhoto, physicalIdVerified, ninLast4 }: Identity): number {
  if (!phoneVerified || !hasFacePhoto) return 0;
  return ninLast4 ? 3 : physicalIdVerified ? 2 : 1;
}

/** The patient as a lookup gives them. */
export function accountView(world: World, id: unknown) {
  // Joins the contact details with the identity in a new object, so changes to the result aren't
  // kept. `ninLast4` is left out; it shows through the tier alone.
  const { patientId, firstName, lastName, name, email, phone } = patientOf(world, id);
  const identity = identityOf(world, id);
  const { mrn, facePhotoUrl, hasFacePhoto, physicalIdVerified } = identity;
  return {
    userId: patientId,
    role: 'patient',
    firstName,
    lastName,
    fullName: name,
    email,
    phone,
    mrn,
    facePhotoUrl,
    hasFacePhoto,
    physicalIdVerified,
    verificationTier: tierOf(identity),
  };
}
