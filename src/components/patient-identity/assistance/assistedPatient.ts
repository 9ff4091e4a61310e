import { patientAssistanceApi } from '@/core/api/endpoints/patientAssistance';
import { fieldsOf, isRecord, listOf, text } from '@/core/base/readers';
import { normalizeVerificationTier } from '@/core/rules/verification';
import { firstStr } from '@/core/rules/words';
import { useFacilityId } from '@/core/session/useFacilityId';

import { joinedName } from '../verification/lookup';

/** Who has no facility of their own acts for the platform's medicine store. */
export const useStaffFacility = (): string => useFacilityId() || 'quenmara_ppmv';

export type AssistedPatientMatch = ReturnType<typeof readMatch>;

export const searchPatients = async (q: string, limit = 15): Promise<AssistedPatientMatch[]> =>
  listOf(await patientAssistanceApi.search({ q, limit }))
    .map(readMatch)
    .filter(({ id }) => id);

function readMatch(answer: unknown) {
  const row = fieldsOf(answer);
  return {
    id: firstStr(row.userId, row.patientId) ?? '',
    name: text(row.name, joinedName(row)) ?? 'Patient',
    contact: firstStr(row.phone, row.email, row.mrn),
    ninVerified: row.ninVerified === true,
    tier: normalizeVerificationTier(row.verificationTier),
  };
}

export type AssistedPatientOverview = ReturnType<typeof readOverview>;
export type AccountForm = AssistedPatientOverview['form'];

export function readOverview(answer: unknown, staffFacility: string) {
  const overview = fieldsOf(answer);
  const patient = fieldsOf(overview.patient);
  const profile = fieldsOf(patient.profile);
  const preferences = fieldsOf(overview.preferences);
  const oversight = fieldsOf(overview.oversight);
  const address = fieldsOf([profile.address, patient.address].find(isRecord));
  const contact = fieldsOf([profile.emergencyContact, patient.emergencyContact].find(isRecord));
  const cover = fieldsOf(listOf(overview.insurance)[0]);
  const first = (...values: unknown[]) => firstStr(...values) ?? '';
  return {
    name: text(patient.name),
    reference: firstStr(patient.mrn, patient.email),
    photoUrl: text(patient.facePhotoUrl, patient.photoURL),
    hasFacePhoto: patient.hasFacePhoto === true,
    /** The national register has vouched for name, birth and gender: staff only see them. */
    ninLocked: oversight.ninLocked === true,
    lockedFields: firstStr(listOf(oversight.lockedFields)),
    ninLast4: firstStr(oversight.ninLast4),
    tier: normalizeVerificationTier(oversight.verificationTier),
    phoneVerified: oversight.phoneVerified === true,
    emailVerified: oversight.emailVerified === true,
    digitalIdMethod: text(oversight.digitalIdMethod),
    form: {
      firstName: first(profile.firstName, patient.firstName),
      lastName: first(profile.lastName, patient.lastName),
      dateOfBirth: first(profile.dateOfBirth, patient.dateOfBirth),
      gender: first(profile.gender, patient.gender),
      email: first(patient.email),
      phone: first(patient.phone),
      street: first(address.street),
      city: first(address.city),
      state: first(address.state),
      contactName: first(contact.name),
      contactRelationship: first(contact.relationship),
      contactPhone: first(contact.phone),
      preferredLanguage: first(preferences.preferredLanguage, patient.preferredLanguage, 'en'),
      smsNotifications: preferences.smsNotifications !== false,
      whatsappOptIn: preferences.whatsappOptIn === true,
      emailNotifications: preferences.emailNotifications !== false,
      facilityId: first(fieldsOf(overview.affiliation).primaryFacilityId, staffFacility),
      provider: first(cover.provider),
      policyNumber: first(cover.policyNumber),
    },
  };
}
