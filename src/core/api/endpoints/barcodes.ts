import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** Codes that stand for patients, wristbands, specimens and prescriptions. */
export const barcodeApi = {
  issuePatientPresentation: () => apiClient.post('/barcodes/patients/me/presentation'),
  issueVerificationCode: () => apiClient.post('/barcodes/patients/me/verification-code'),
  resolvePatient: (token: string) => apiClient.post('/barcodes/patients/resolve', { token }, { asks: true }),
  resolveWristband: (token: string) => apiClient.post('/barcodes/wristbands/resolve', { token }, { asks: true }),
  resolveSpecimen: (token: string) => apiClient.post('/barcodes/specimens/resolve', { token }, { asks: true }),
  verifyPrescription: (token: string) =>
    apiClient.post('/barcodes/public/prescriptions/verify', { token }, { auth: false, asks: true }),
  revokePrescriptionPresentation: (prescriptionId: Id) =>
    apiClient.post(path`/barcodes/prescriptions/${prescriptionId}/verification/revoke`),
};
