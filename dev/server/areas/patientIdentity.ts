/*
 * Finds, creates and edits patient accounts for staff and care stations. An account is spread over
 * two records under one patient id, the patient and the identity, and the edits here write to
 * either or both. The care station lookup takes two calls in order: the challenge remembers which
 * patient was named, and the verification checks the proof against that patient and then uses the
 * challenge up.
 */
import { fieldsOf } from '../../../src/core/base/readers';
import { normalizePhone } from '../../../src/core/rules/phone';
import { found, Refusal, type Area, type Asked, type Handler } from '../api';
import { ONE_TIME_CODE } from '../people';
import { accountView, identityOf, tierOf } from '../records/identities';
import { addPatient, patientOf, patients, searchPatients, type Patient } from '../records/patients';
import { siteAsking } from '../records/stations';
import { idInToken } from '../records/tokens';
import { kept, type World } from '../world';

/** Whose account each open challenge is about. */
const challenges = kept(() => new Map<unknown, string>());

/**
 * Built from the id alone and not stored: pat-3 always gives proved-pat-3.
 */
export const proofOf = (patientId: string): string => `proved-${patientId}`;

/** The account that a phone, an email or an MRN names; a suspended one is refused. */
export function accountNamedBy(world: World, { phone, email, mrn }: Asked['body']): Patient | undefined {
  // The first patient who fits by any one of the three is taken. The phone is normalized before it
  // is compared, so it can be sent in another notation than the stored one.
  const patient = patients(world).find(
    (one) =>
      (phone && one.phone === normalizePhone(String(phone))) ||
      (email && one.email === email) ||
      identityOf(world, one.patientId).mrn === mrn,
  );
  // Thrown instead of returning undefined, so that callers can tell a suspended account from one
  // that doesn't exist.
  if (patient && identityOf(world, patient.patientId).isSuspended) {
    throw new Refusal(403, 'This account is suspended.', 'ACCOUNT_SUSPENDED');
  }
  return patient;
}

/**
 * The kinds of proof are tried in a fixed order. A QR token, if sent, decides alone, and a wrong
 * one isn't made up for by other evidence. Date of birth and MRN must both match. A one-time code
 * may come in any of three fields.
 */
function isProof(world: World, patientId: string, body: Asked['body']): boolean {
  if (body.qrToken) return idInToken('patient', body.qrToken) === patientId;
  const { secondaryMethod, dob, mrn } = fieldsOf(body.fallbackEvidence);
  if (secondaryMethod === 'dob_and_mrn') {
    return dob === patientOf(world, patientId).dateOfBirth && mrn === identityOf(world, patientId).mrn;
  }
  return (
    secondaryMethod === 'physical_id' || [body.otpCode, body.inAppCode, body.caregiverOtpCode].includes(ONE_TIME_CODE)
  );
}

/**
 * Used by the care station and the assistance route alike. The photo and its flag are set
 * together, because the challenge answer reports the flag alone.
 */
const saveFacePhoto: Handler = ({ param, body }, world) => {
  Object.assign(identityOf(world, param('id')), { facePhotoUrl: body.facePhotoDataUrl, hasFacePhoto: true });
  return accountView(world, param('id'));
};

/** A write to an account, whose answer nobody reads. */
const changing =
  (change: (body: Asked['body'], patient: Patient) => object): Handler =>
  ({ param, body }, world) => {
    // `change` runs before anything is assigned, so a refusal thrown in it leaves the identity as
    // it was. It may edit the patient directly; what it returns goes to the identity.
    Object.assign(identityOf(world, param('id')), change(body, patientOf(world, param('id'))));
    return {};
  };

export const patientIdentityArea: Area = {
  'GET /support/cs/users/lookup': ({ query }, world) =>
    searchPatients(world, query.email ?? query.phone ?? query.name).map(({ patientId }) =>
      accountView(world, patientId),
    ),

  'POST /ai-intake/care-station/lookup/challenge': (asked, world) => {
    siteAsking(asked, world);
    const patient = accountNamedBy(world, asked.body);
    // No match is a normal answer here, not an error.
    if (!patient) return { found: false };
    const challengeId = world.newId('challenge');
    challenges(world).set(challengeId, patient.patientId);
    return {
      found: true,
      challengeId,
      availableMethods: ['sms_otp', 'in_app_code', 'in_app_qr'],
      staffFallbackAllowed: asked.body.mode === 'assisted',
      maskedName: `${patient.firstName} ${patient.lastName.charAt(0)}.`,
      maskedPhone: `•••${patient.phone.slice(-4)}`,
      hasFacePhoto: identityOf(world, patient.patientId).hasFacePhoto,
    };
  },
  'POST /ai-intake/care-station/lookup/verify': ({ body }, world) => {
    const patientId = found(challenges(world).get(body.challengeId), 'Challenge');
    // A wrong proof leaves the challenge open, so the caller can try again with the same id.
    if (!isProof(world, patientId, body)) throw new Refusal(400, 'That does not match this account.', 'INVALID_PROOF');
    // Once proved, the challenge is gone, and a second verification with it is refused as not
    // found.
    challenges(world).delete(body.challengeId);
    return { patient: accountView(world, patientId), lookupVerificationToken: proofOf(patientId) };
  },
  'POST /ai-intake/care-station/patients/:id/face-photo': saveFacePhoto,

  'GET /patient-assistance/search': ({ query }, world) => {
    // Exact MRN matches are put first, so the limit, 15 unless given, cuts them off last.
    const byNumber = patients(world).filter(({ patientId }) => identityOf(world, patientId).mrn === query.q);
    return [...byNumber, ...searchPatients(world, query.q)]
      .slice(0, Number(query.limit ?? 15))
      .map(({ patientId }) => ({
        ...accountView(world, patientId),
        ninVerified: !!identityOf(world, patientId).ninLast4,
      }));
  },
  'POST /patient-assistance/onboard': ({ body }, world) => {
    // A match on a suspended account is refused with that function's own 403 before this 409 is
    // reached.
    if (accountNamedBy(world, body)) throw new Refusal(409, 'This phone or email already has an account.');
    const { patientId } = addPatient(world, {
      firstName: String(body.firstName),
      lastName: String(body.lastName),
      phone: normalizePhone(String(body.phone)),
      email: String(body.email ?? ''),
      gender: body.gender === 'male' ? 'male' : 'female',
    });
    identityOf(world, patientId).primaryFacilityId = body.facilityId;
    return { patient: accountView(world, patientId) };
  },
  'GET /patient-assistance/:id/overview': ({ param }, world) => {
    const { name, dateOfBirth, gender, address } = patientOf(world, param('id'));
    const identity = identityOf(world, param('id'));
    const { ninLast4, phoneVerified, emergencyContact, preferences, insurance, primaryFacilityId } = identity;
    // The patient's address is one string, so "5 Palm Road, Ikeja, Lagos" gives street, city and
    // state. These parts are used just while the identity has no address of its own.
    const [street, city, state] = address.split(', ');
    return {
      patient: {
        ...accountView(world, param('id')),
        name,
        dateOfBirth,
        gender,
        address: identity.address ?? { street, city, state },
        emergencyContact,
      },
      preferences,
      insurance,
      affiliation: { primaryFacilityId },
      oversight: {
        ninLocked: !!ninLast4,
        ninLast4,
        digitalIdMethod: ninLast4 && 'NIN',
        phoneVerified,
        verificationTier: tierOf(identity),
      },
    };
  },
  'PATCH /patient-assistance/:id/account': changing(({ address, emergencyContact, ...personal }, patient) => {
    Object.assign(patient, personal);
    // `name` is stored apart from its parts and must be rebuilt after them. If just the first name
    // was sent, the last name is the one already on record.
    patient.name = `${patient.firstName} ${patient.lastName}`;
    return { address, emergencyContact };
  }),
  'POST /patient-assistance/:id/phone/send-otp': () => ({ devCode: ONE_TIME_CODE }),
  'POST /patient-assistance/:id/phone/verify-otp': changing(({ code, phone }, patient) => {
    // Comes before the phone is replaced, so a wrong code changes nothing.
    if (code !== ONE_TIME_CODE) throw new Refusal(400, 'That code is wrong or has expired.', 'INVALID_OTP');
    // Without a phone in the request, the number on record is the one that gets verified.
    if (phone) patient.phone = normalizePhone(String(phone));
    return { phoneVerified: true };
  }),
  'PATCH /patient-assistance/:id/preferences': changing((preferences) => ({ preferences })),
  'PATCH /patient-assistance/:id/affiliation': changing(({ facilityId }) => ({ primaryFacilityId: facilityId })),
  'POST /patient-assistance/:id/insurance': changing((cover) => ({ insurance: [cover] })),
  'POST /patient-assistance/:id/physical-id': changing(() => ({ physicalIdVerified: true })),
  'POST /patient-assistance/patients/:id/face-photo': saveFacePhoto,
};
