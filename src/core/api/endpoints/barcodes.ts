import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** Somebody stands at the counter with the next code: a short answer that takes this long doesn't come any more. */
const lookUp = { asks: true, limit: 15_000 };

/** Codes that stand for patients, wristbands, specimens and prescriptions. */
export const barcodeApi = {
  issuePatientPresentation: () => apiClient.post('/barcodes/patients/me/presentation'),
  issueVerificationCode: () => apiClient.post('/barcodes/patients/me/verification-code'),
  resolvePatient: (token: string) => apiClient.post('/barcodes/patients/resolve', { token }, lookUp),
  resolveWristband: (token: string) => apiClient.post('/barcodes/wristbands/resolve', { token }, lookUp),
  resolveSpecimen: (token: string) => apiClient.post('/barcodes/specimens/resolve', { token }, lookUp),
  verifyPrescription: (token: string) =>
    apiClient.post('/barcodes/public/prescriptions/verify', { token }, { ...lookUp, auth: false }),
  revokePrescriptionPresentation: (prescriptionId: Id) =>
    apiClient.post(path`/barcodes/prescriptions/${prescriptionId}/verification/revoke`),
};
