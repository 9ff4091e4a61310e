import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** Codes that stand for patients, wristbands, specimens and prescriptions. */
export const barcodeApi = {
  issuePatientPresentation: () => apiClient.post('/barcodes/patients/me/presentation'),
  issueVerificationCode: () => apiClient.post('/barcodes/patients/me/verification-code'),
  resolvePatient: (token: string) => apiClient.post('/barcodes/patients/resolve', { token }),
  resolveWristband: (token: string) => apiClient.post('/barcodes/wristbands/resolve', { token }),
  resolveSpecimen: (token: string) => apiClient.post('/barcodes/specimens/resolve', { token }),
  verifyPrescription: (token: string) =>
    apiClient.post('/barcodes/public/prescriptions/verify', { token }, { auth: false }),
  revokePrescriptionPresentation: (prescriptionId: Id) =>
    apiClient.post(path`/barcodes/prescriptions/${prescriptionId}/verification/revoke`),
};
