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
