import { router } from 'expo-router';

export const openConsult = (consultationId: string): void =>
  router.push(`/consult/${encodeURIComponent(consultationId)}`);

/** The consultation, where there is one, is what entitles the clinician to the patient's summary. */
export function openPatientChart(patientId: string, consultationId?: string, name?: string): void {
  const [patient, consultation, called] = [patientId, consultationId ?? '', name ?? ''].map(encodeURIComponent);
  router.push(`/patient/${patient}?consultationId=${consultation}&name=${called}`);
}

export const openPrescription = (prescriptionId: string): void =>
  router.push(`/prescription/${encodeURIComponent(prescriptionId)}`);
