import { attentionTo, canRenew, expiryLine, licenceLabel, parseExpiry } from './licences';

beforeEach(() => jest.useFakeTimers({ now: new Date('2026-08-10T09:00:00') }));
afterEach(() => jest.useRealTimers());

test.each([
  [' 2026-08-11 ', { expiresAt: '2026-08-11T00:00:00.000Z' }],
  ['2026-08-10', { error: 'The expiry date must be in the future' }],
  ['2027-6-30', { error: 'Use the format YYYY-MM-DD, e.g. 2027-06-30' }],
  ['2027-13-01', { error: 'That is not a real date' }],
  ['2027-02-30', { error: 'That is not a real date' }],
])('an expiry typed as %j', (typed, parsed) => {
  expect(parseExpiry(typed)).toEqual(parsed);
});

test.each<[status: string, expiresAt: string | undefined, attention?: string, line?: string, renewable?: boolean]>([
  ['verified', '2026-11-08', 'Lab science credential expires in 90 days', 'Expires in 90 days', true],
  ['verified', '2026-11-09', undefined, 'Expires in 91 days', false],
  ['verified', '2026-08-11T00:00:00.000Z', 'Lab science credential expires in 1 day', 'Expires in 1 day', true],
  ['verified', '2026-08-08', 'Lab science credential has expired', 'Expired 2 days ago', true],
  ['verified', undefined, undefined, undefined, false],
  ['pending', undefined, 'Lab science credential is awaiting verification', undefined, false],
  ['additional_info_required', undefined, 'Lab science credential needs additional information', undefined, true],
  ['suspended', undefined, 'Lab science credential is suspended', undefined, false],
  ['revoked', '2030-01-01', 'Lab science credential is revoked', 'Expires in 1240 days', true],
])('a licence that is %s and ends on %s', (verificationStatus, expiresAt, attention, line, renewable) => {
  const licence = { credentialId: 'c1', type: 'lab_science', verificationStatus, expiresAt };
  expect([attentionTo(licence), expiryLine(licence), canRenew(licence)]).toEqual([attention, line, renewable]);
});

test('a licence goes by its full name', () => {
  expect(['MEDICAL ', 'foo-bar_baz', ''].map(licenceLabel)).toEqual([
    'Medical Practice Licence (MDCN)',
    'Foo Bar Baz',
    'Professional Licence',
  ]);
});
