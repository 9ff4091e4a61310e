import { normalizeDeliveryProof } from './deliveryProof';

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
