import { normalizeDeliveryProof } from './deliveryProof';
import { extractLatLng, isValidLatLng } from './positions';
import { extractOpaquePresentationToken, formatGovernedIdentifier } from './presentationToken';
import {
  computeClientVerificationCapabilities,
  formatVerificationTierLabel,
  normalizeVerificationTier,
  requiresNoPhoneFallbackFaceMatch,
  resolveAvailableLookupMethods,
  selectInitialLookupMethod,
} from './verification';

test('tiers and their labels', () => {
  expect([3, '3', 4, 2.5, -1, 'x', null].map(normalizeVerificationTier)).toEqual([3, 3, 0, 0, 0, 0, 0]);
  expect(formatVerificationTierLabel(2, ' nin verified ')).toBe('Physical ID Confirmed');
  expect(formatVerificationTierLabel(2, 'Tier 2')).toBe('Physical ID Confirmed');
  expect(formatVerificationTierLabel(0, 'Cleared (Tier 1+ · care only) , for pickup')).toBe('Cleared, for pickup');
  expect(formatVerificationTierLabel(0, 'Tier 2 · Physical ID')).toBe('Physical ID');
});

test('who must be matched by face', () => {
  expect(requiresNoPhoneFallbackFaceMatch(false, 'physical_id')).toBe(false);
  expect(requiresNoPhoneFallbackFaceMatch(undefined, 'physical_id')).toBe(true);
  expect(requiresNoPhoneFallbackFaceMatch(false, 'dob_and_mrn')).toBe(true);
});

test('ways of verifying a patient who was looked up', () => {
  const staff = 'staff_no_phone_fallback';
  expect(resolveAvailableLookupMethods([staff, 'sms_otp'], { isKiosk: true })).toEqual(['sms_otp']);
  expect(resolveAvailableLookupMethods(['fax'])).toEqual([staff]);
  expect(resolveAvailableLookupMethods(['sms_otp'], { staffFallbackAllowed: true })).toEqual(['sms_otp', staff]);
  expect(selectInitialLookupMethod(['in_app_qr', 'sms_otp'])).toBe('sms_otp');
  expect(selectInitialLookupMethod(null, { staffFallbackAllowed: false })).toBe('in_app_code');
});

test('what a patient may do follows from the facts, unless the server has decided', () => {
  const known = { phoneVerified: true, hasFacePhoto: true };
  expect(computeClientVerificationCapabilities({ ...known, digitalIdVerified: true })).toMatchObject({
    ...{ tier: 3, fullLegalNameVerified: true, canAccessCare: true, canAccessControlledMeds: false },
  });
  expect(computeClientVerificationCapabilities({ ...known, canAccessCare: false })).toMatchObject({
    ...{ tier: 1, canAccessCare: false, canPickupMeds: true },
  });
  expect(computeClientVerificationCapabilities()).toMatchObject({ tier: 0, tierLabel: 'Unverified' });
});

test('a patient code in everything that a camera may read', () => {
  const token = `QNMP1.${'aB3_'.repeat(8)}.${'x-'.repeat(21)}y`;
  for (const scanned of [token, ` ]d2(91)${token}`, `]d291${token}`, `https://quenmara.example/p#a=1&token=${token}`]) {
    expect(extractOpaquePresentationToken(scanned)).toBe(token);
  }
  for (const scanned of [
    null,
    '',
    `${token}z`,
    `92${token}`,
    `https://x/?token=${token}#a`,
    `#token=%25`,
    `#${token}`,
  ]) {
    expect(extractOpaquePresentationToken(scanned)).toBeNull();
  }
});

test('a record number in parts that can be read out', () => {
  expect(['qn-12345678', 'abcdefghi-1', ' ', 12].map(formatGovernedIdentifier)).toEqual([
    ...['QN · 12345678', 'ABCD EFGH I · 1', 'Not assigned', '12'],
  ]);
});

test('positions', () => {
  expect(extractLatLng({ latitude: ' 6.5 ', longitude: '3.4' })).toEqual({ lat: 6.5, lng: 3.4 });
  expect(extractLatLng({ lat: 90, lng: -180 })).toEqual({ lat: 90, lng: -180 });
  expect(extractLatLng({ lat: 0, lng: 0 })).toEqual({ lat: 0, lng: 0 });
  const none = [
    { lat: null, latitude: 6, lng: 3 },
    { lat: 90.1, lng: 0 },
    { lat: ' ', lng: 0 },
    { lat: true, lng: 0 },
    '6,3',
  ];
  expect(none.map(extractLatLng).filter(Boolean)).toEqual([]);
  expect(isValidLatLng({ lat: '6', lng: 3 })).toBe(false);
});

test('the proof of a delivery, wherever its record keeps it', () => {
  const none = {
    ...{ otpVerified: false, otpVerifiedAt: null, photoUrl: null, signature: null },
    ...{ recipientName: null, notes: null, confirmedAt: null },
  };
  expect([normalizeDeliveryProof({}), normalizeDeliveryProof('x')]).toEqual([none, none]);
  expect(normalizeDeliveryProof({ proofOfDelivery: ' photo ' }).photoUrl).toBe('photo');
  expect(normalizeDeliveryProof({ proofOfDelivery: { photoUrl: '' }, proofPhotoUrl: 'photo' }).photoUrl).toBeNull();
  expect(normalizeDeliveryProof({ deliveryOtpVerifiedAt: 't1' })).toMatchObject({
    otpVerified: true,
    otpVerifiedAt: 't1',
  });
  expect(normalizeDeliveryProof({ otpVerified: true, deliveredAt: 't2' })).toMatchObject({
    ...{ otpVerifiedAt: 't2', confirmedAt: 't2' },
  });
  expect(normalizeDeliveryProof({ otpVerified: false, proofOfDelivery: { otpVerified: true } }).otpVerified).toBe(
    false,
  );
});
