import { BLANK, checkRegistration, type Registration } from './registration';
import { facilityBody, invitedBody, practiceBody } from './registrationBodies';
import { siteTypeOf } from './siteTypes';

const site = (type: Registration['type'], typed: Partial<typeof BLANK> = {}): Registration => ({
  type,
  modalities: ['xray', 'ct'],
  typed: {
    ...BLANK,
    contactName: ' Bola  Idowu ',
    siteName: ' Savannah ',
    email: 'Bola@Savannah.ng ',
    phone: '0803 123 4567',
    password: 'Longer-Pass1 ',
    ...typed,
  },
});

const applicantOf = (registration: Registration) => {
  const { applicant } = checkRegistration(registration);
  if (!applicant) throw new Error('This one should pass');
  return applicant;
};

beforeEach(() => void jest.useFakeTimers({ now: new Date('2027-02-10T23:30:00Z') }));
afterEach(() => void jest.useRealTimers());

it.each([
  ['medicine_store', 'ppmv'],
  [' Patent_Medicine ', 'ppmv'],
  ['solo_practice', 'private_practice'],
  ['radiology', 'private_practice'],
  ['radiology_center', 'radiology_center'],
  [['clinic', 'ppmv'], 'private_practice'],
])('a link that asks for %s registers a %s', (track, type) => expect(siteTypeOf(track)).toBe(type));

it('says all that is wrong at once', () => {
  const { errors, applicant } = checkRegistration(
    site('ppmv', { contactName: 'B', email: 'b@x', phone: '12', password: 'short', siteName: ' ' }),
  );
  expect(applicant).toBeUndefined();
  expect(Object.keys(errors).sort()).toEqual([
    'contactName',
    'email',
    'password',
    'phone',
    'ppmvLicenceExpiry',
    'ppmvLicenceNumber',
    'siteName',
  ]);
  expect(errors.siteName).toBe('Enter your ppmv store name');
});

it.each([
  ['tier_2', '', 'Enter PCN licence expiry date (YYYY-MM-DD)'],
  ['tier_2', '2027-02-30', 'Enter a valid future expiry date (YYYY-MM-DD)'],
  ['tier_2', '2027-02-09', 'Enter a valid future expiry date (YYYY-MM-DD)'],
  ['tier_2', ' 2027-02-10 ', undefined],
  ['state_registration', '', undefined],
  ['state_registration', 'soon', 'Enter a valid future expiry date (YYYY-MM-DD)'],
])('a store with the licence %s that expires "%s": %s', (ppmvLicenceCategory, ppmvLicenceExpiry, fault) => {
  // A number typed while another type was chosen counts.
  const registration = site('ppmv', { ppmvLicenceCategory, ppmvLicenceExpiry, registrationNumber: 'ST-1' });
  expect(checkRegistration(registration).errors.ppmvLicenceExpiry).toBe(fault);
  expect(checkRegistration({ ...registration, inviteToken: 'i-1' }).errors).toEqual({});
});

describe('what is sent', () => {
  it('for a store and an imaging centre has their own fields alone', () => {
    const typed = { ppmvLicenceNumber: 'PCN-1', rrbnFacilityReg: ' RRBN/1 ', registrationNumber: 'ST-1', city: 'Jos' };
    const store = site('ppmv', { ...typed, ppmvLicenceExpiry: '2028-01-01' });
    expect(facilityBody(store, applicantOf(store))).toEqual({
      facilityName: 'Savannah',
      facilityType: 'ppmv',
      adminName: 'Bola  Idowu',
      adminEmail: 'bola@savannah.ng',
      adminPhone: '+2348031234567',
      password: 'Longer-Pass1 ',
      licenseNumber: 'PCN-1',
      ppmvLicenceCategory: 'standard',
      ppmvLicenceNumber: 'PCN-1',
      ppmvLicenceExpiry: '2028-01-01',
      address: { city: 'Jos', country: 'Nigeria' },
      quenmaraCentralCover: true,
      consentAccepted: true,
    });
    const centre = { ...site('radiology_center', typed), enrollmentToken: 'e-1' };
    const body = facilityBody(centre, applicantOf(centre));
    expect(body).toMatchObject({
      invitationToken: 'e-1',
      licenseNumber: 'RRBN/1',
      radiologyKyb: { modalities: ['xray', 'ct'], equipmentCount: 2, rrbnFacilityReg: 'RRBN/1' },
      quenmaraCentralCover: false,
    });
    expect(body).not.toHaveProperty('ppmvLicenceNumber');
  });

  it('names the licence that the person sees before one typed for another type', () => {
    const typed = { ppmvLicenceNumber: 'PCN-1', rrbnFacilityReg: 'RRBN/1' };
    const clinic = site('clinic', { ...typed, registrationNumber: 'ST-1' });
    expect(facilityBody(clinic, applicantOf(clinic)).licenseNumber).toBe('ST-1');
    const hospital = site('hospital', { rrbnFacilityReg: 'RRBN/1' });
    expect(facilityBody(hospital, applicantOf(hospital)).licenseNumber).toBe('RRBN/1');
  });

  it('for somebody invited splits the name', () => {
    const invited = { ...site('pharmacy', { contactName: 'Bola' }), inviteToken: 'i-1' };
    expect(invitedBody('i-1', invited, applicantOf(invited))).toEqual({
      token: 'i-1',
      email: 'bola@savannah.ng',
      password: 'Longer-Pass1 ',
      firstName: 'Bola',
      lastName: 'User',
      phone: '+2348031234567',
      facilityName: 'Savannah',
      facilityType: 'pharmacy',
    });
  });

  it('for a practice says where it comes from', () => {
    const practice = { ...site('private_practice', { siteName: '' }), enrollmentToken: 'e-1' };
    expect(practiceBody(practice, applicantOf(practice))).toEqual({
      contactName: 'Bola  Idowu',
      email: 'bola@savannah.ng',
      phone: '+2348031234567',
      password: 'Longer-Pass1 ',
      source: 'site_onboarding_invite',
    });
  });
});
