/** What the three kinds of registration send. */
import type { TesterRegistration } from '@/core/api/endpoints/invitations';
import type { FacilityOnboarding, PracticeApplication } from '@/core/api/endpoints/siteInterest';
import type { SiteInterestBody } from '@/core/rules/siteInterest';
import { compact } from '@/ui/sending/useFields';

import type { Registration, Typed } from './registration';
import type { SiteType } from './siteTypes';

/** The account of somebody who was invited. */
export function invitedBody(
  token: string,
  { type, typed }: Registration,
  { contactName, email, phone }: SiteInterestBody,
): TesterRegistration {
  const [firstName = '', ...others] = contactName.split(/\s+/);
  return {
    token,
    email,
    password: typed.password,
    firstName,
    lastName: others.join(' ') || 'User',
    phone,
    ...compact({
      facilityName: typed.siteName,
      facilityType: type === 'private_practice' ? undefined : type,
      facilityCity: typed.city,
      facilityState: typed.state,
      licenseNumber: typed.registrationNumber,
    }),
  };
}

/** A doctor's own practice. */
export const practiceBody = (
  { typed, enrollmentToken }: Registration,
  { siteType: _, ...applicant }: SiteInterestBody,
): PracticeApplication => ({
  ...applicant,
  password: typed.password,
  source: enrollmentToken ? 'site_onboarding_invite' : 'pro_app',
});

/** A workspace for a facility, with its administrator. */
export function facilityBody(
  { type, typed, modalities, enrollmentToken }: Registration,
  { contactName, email, phone }: SiteInterestBody,
): FacilityOnboarding {
  const licenseNumber = licenceNumberOf(type, typed);
  return {
    adminName: contactName,
    adminEmail: email,
    adminPhone: phone,
    password: typed.password,
    ...compact({
      facilityName: typed.siteName,
      facilityType: type,
      invitationToken: enrollmentToken,
      licenseNumber,
      description: typed.notes,
    }),
    ...(type === 'ppmv' &&
      compact({
        ppmvLicenceCategory: typed.ppmvLicenceCategory,
        ppmvLicenceNumber: licenseNumber,
        ppmvLicenceExpiry: typed.ppmvLicenceExpiry,
      })),
    ...(type === 'radiology_center' && {
      radiologyKyb: {
        centerScale: typed.centerScale,
        modalities,
        equipmentCount: modalities.length,
        ...compact({ rrbnFacilityReg: typed.rrbnFacilityReg, nnraLicenseNumber: typed.nnraLicenseNumber }),
        radiologistSignoffPolicy: typed.radiologistSignoffPolicy,
      },
    }),
    address: { ...compact({ city: typed.city, state: typed.state }), country: 'Nigeria' },
    quenmaraCentralCover: type === 'maternity_home' || type === 'ppmv',
    consentAccepted: true,
  };
}

/** The number that the person sees on the form goes before one typed while another type was chosen. */
function licenceNumberOf(type: SiteType, typed: Typed): string | undefined {
  const { ppmvLicenceNumber, rrbnFacilityReg, registrationNumber } = typed;
  const own: Partial<Record<SiteType, string>> = { ppmv: ppmvLicenceNumber, radiology_center: rrbnFacilityReg };
  return [own[type] ?? registrationNumber, ppmvLicenceNumber, rrbnFacilityReg, registrationNumber]
    .map((number) => number.trim())
    .find(Boolean);
}
