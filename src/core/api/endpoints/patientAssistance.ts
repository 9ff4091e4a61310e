import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export interface AssistedPatient {
  firstName: string;
  lastName: string;
  phone: string;
  facilityId: string;
  email?: string;
  gender?: string;
}

/** Only what is to be changed. */
export interface AccountChanges {
  firstName?: string;
  lastName?: string;
  dateOfBirth?: string;
  gender?: string;
  email?: string;
  address?: { street: string; city: string; state: string };
  emergencyContact?: { name: string; relationship: string; phone: string };
}

export interface ContactPreferences {
  preferredLanguage?: string;
  smsNotifications?: boolean;
  whatsappOptIn?: boolean;
  emailNotifications?: boolean;
}

/** Staff helping patients with an account of their own. */
export const patientAssistanceApi = {
  search: (query?: Query) => apiClient.get('/patient-assistance/search', query),
  onboard: (patient: AssistedPatient) => apiClient.post('/patient-assistance/onboard', patient),
  getOverview: (patientId: Id) => apiClient.get(path`/patient-assistance/${patientId}/overview`),
  updateAccount: (patientId: Id, changes: AccountChanges) =>
    apiClient.patch(path`/patient-assistance/${patientId}/account`, changes),
  sendPhoneOtp: (patientId: Id, phone: string) =>
    apiClient.post(path`/patient-assistance/${patientId}/phone/send-otp`, { phone }),
  verifyPhoneOtp: (patientId: Id, code: string, phone?: string) =>
    apiClient.post(path`/patient-assistance/${patientId}/phone/verify-otp`, { code, phone: phone || undefined }),
  updatePreferences: (patientId: Id, preferences: ContactPreferences) =>
    apiClient.patch(path`/patient-assistance/${patientId}/preferences`, preferences),
  updateAffiliation: (patientId: Id, affiliation: { facilityId: string }) =>
    apiClient.patch(path`/patient-assistance/${patientId}/affiliation`, affiliation),
  upsertInsurance: (patientId: Id, insurance: { provider: string; policyNumber: string }) =>
    apiClient.post(path`/patient-assistance/${patientId}/insurance`, insurance, { isHarmless: true }),
  recordPhysicalId: (patientId: Id, record: { idType: string; idNumber: string; notes?: string }) =>
    apiClient.post(path`/patient-assistance/${patientId}/physical-id`, record),
  capturePatientFacePhoto: (patientId: Id, photo: { facePhotoDataUrl: string; facePhotoSource?: string }) =>
    apiClient.post(path`/patient-assistance/patients/${patientId}/face-photo`, {
      ...photo,
      facePhotoSource: photo.facePhotoSource ?? 'live_camera_staff',
    }),
  getAuditLog: (patientId: Id) => apiClient.get(path`/patient-assistance/${patientId}/audit`),
  accessSupportRequest: (patientId: Id, request: object) =>
    apiClient.post(path`/patient-assistance/${patientId}/access-support-request`, request),
};
