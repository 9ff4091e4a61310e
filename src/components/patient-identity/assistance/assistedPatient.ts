import { patientAssistanceApi } from '@/core/api/endpoints/patientAssistance';
import { fieldsOf, isRecord, listOf, text } from '@/core/base/readers';
import { wordOf } from '@/core/rules/answers';
import { personName } from '@/core/rules/names';
import { normalizeVerificationTier } from '@/core/rules/identity/verification';
import { firstStr } from '@/core/rules/words';
import { useFacilityId } from '@/core/session/useFacilityId';

/** Who has no facility of their own acts for the platform's medicine store. */
export const useStaffFacility = (): string => useFacilityId() || 'quenmara_ppmv';

/** Why a patient comes back, unless staff say otherwise. */
export const REVISIT_REASON = '2-Week Follow-up / Revisit';

export type AssistedPatientMatch = ReturnType<typeof readMatch>;

export const searchPatients = async (q: string, limit = 15): Promise<AssistedPatientMatch[]> =>
  listOf(await patientAssistanceApi.search({ q, limit }))
    .map(readMatch)
    .filter(({ id }) => id);

function readMatch(answer: unknown) {
  const row = fieldsOf(answer);
  return {
    id: wordOf(row.userId, row.patientId),
    name: text(row.name, personName(row.firstName, row.lastName)) ?? 'Patient',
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
      firstName: wordOf(profile.firstName, patient.firstName),
      lastName: wordOf(profile.lastName, patient.lastName),
      dateOfBirth: wordOf(profile.dateOfBirth, patient.dateOfBirth),
      gender: wordOf(profile.gender, patient.gender),
      email: wordOf(patient.email),
      phone: wordOf(patient.phone),
      street: wordOf(address.street),
      city: wordOf(address.city),
      state: wordOf(address.state),
      contactName: wordOf(contact.name),
      contactRelationship: wordOf(contact.relationship),
      contactPhone: wordOf(contact.phone),
      preferredLanguage: wordOf(preferences.preferredLanguage, patient.preferredLanguage, 'en'),
      smsNotifications: preferences.smsNotifications !== false,
      whatsappOptIn: preferences.whatsappOptIn === true,
      emailNotifications: preferences.emailNotifications !== false,
      facilityId: wordOf(fieldsOf(overview.affiliation).primaryFacilityId, staffFacility),
      provider: wordOf(cover.provider),
      policyNumber: wordOf(cover.policyNumber),
    },
  };
}
