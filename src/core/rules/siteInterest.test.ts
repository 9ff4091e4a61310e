import { buildSiteInterest } from './siteInterest';

const form = { siteType: 'clinic', contactName: ' Ada Obi ', email: ' Ada@Clinic.NG ', phone: '0803 123 4567' };

test('what is sent is tidy, without blank fields', () => {
  expect(buildSiteInterest({ ...form, city: '  ', state: ' Lagos ' })).toEqual({
    ok: true,
    body: {
      ...{ siteType: 'clinic', contactName: 'Ada Obi', email: 'ada@clinic.ng', phone: '+2348031234567' },
      state: 'Lagos',
    },
  });
});

test('every field that is wrong is named, and only those', () => {
  const result = buildSiteInterest({ ...form, contactName: 'A', email: 'ada@clinic' });
  expect(result).toEqual({
    ok: false,
    errors: { contactName: 'Enter your name', email: 'Enter a valid email address' },
  });
  expect(buildSiteInterest({ ...form, phone: '' })).toMatchObject({ errors: { phone: 'Phone number is required' } });
});
