/*
 * Pins down the rules for answering a challenge: which methods are offered, when fallback evidence
 * is complete, and what is sent.
 */
import { emptyProof, FALLBACK, fallbackComplete, offeredMethods, verificationOf, type Proof } from './proof';

const OWN = ['sms_otp', 'in_app_code', 'in_app_qr'];

// An empty list restricts nothing. Unknown methods are dropped, and where none remains the
// fallback steps in, or 'in_app_code' if the fallback is barred. The order is that of the code,
// not of the server's list.
it.each([
  [[], undefined, false, [...OWN, FALLBACK]],
  [[], false, false, OWN],
  [[], true, true, OWN],
  [['in_app_qr', 'in_app_code'], undefined, false, ['in_app_code', 'in_app_qr']],
  [['sms_otp'], true, false, ['sms_otp', FALLBACK]],
  [['pigeon'], undefined, false, [FALLBACK]],
  [[FALLBACK], false, false, ['in_app_code']],
  [[FALLBACK], true, true, ['in_app_code']],
])(
  'of %j, with the fallback %s and kiosk %s, offers %j',
  (availableMethods, staffFallbackAllowed, isKiosk, offered) => {
    expect(offeredMethods({ challengeId: 'c', availableMethods, staffFallbackAllowed }, isKiosk)).toEqual(offered);
  },
);

/**
 * Holds valid evidence for all three secondary methods, so each row below can spoil a single
 * thing.
 */
const ATTESTED: Proof = {
  ...emptyProof(FALLBACK, 'No phone'),
  dob: '1990-05-15',
  mrn: ' QM-1 ',
  idLast4: '4821',
  caregiverOtpCode: '123456',
  faceMatchConfirmed: true,
};

// With a physical ID the face match may be missing only when the photo is known to be absent:
// false passes, undefined does not.
it.each<[Partial<Proof>, boolean | undefined, boolean]>([
  [{}, true, true],
  [{ reason: ' ' }, true, false],
  [{ mrn: ' ' }, true, false],
  [{ faceMatchConfirmed: false }, false, false],
  [{ faceMatchConfirmed: false, secondaryMethod: 'physical_id' }, false, true],
  [{ faceMatchConfirmed: false, secondaryMethod: 'physical_id' }, undefined, false],
  [{ secondaryMethod: 'physical_id', idLast4: '482' }, true, false],
  [{ secondaryMethod: 'caregiver_otp', caregiverOtpCode: '12345a' }, true, false],
])('evidence with %j for a record whose photo is %s is complete: %s', (changed, hasFacePhoto, isComplete) => {
  const challenge = { challengeId: 'c', availableMethods: [], hasFacePhoto };
  expect(fallbackComplete(challenge, { ...ATTESTED, ...changed })).toBe(isComplete);
});

// The date of birth, MRN and ID digits are filled in too, and must stay out of the body.
it('sends only the chosen evidence', () => {
  const caregiverOtpCode = '123456';
  expect(verificationOf('c', FALLBACK, { ...ATTESTED, secondaryMethod: 'caregiver_otp' })).toEqual({
    challengeId: 'c',
    method: FALLBACK,
    caregiverOtpCode,
    fallbackEvidence: {
      reason: 'No phone',
      faceMatchConfirmed: true,
      secondaryMethod: 'caregiver_otp',
      caregiverOtpCode,
    },
  });
});
