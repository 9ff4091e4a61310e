import { router } from 'expo-router';

import { patientChartHref } from '@/components/shared/patientLinks';

export const openConsult = (consultationId: string): void =>
  router.push(`/consult/${encodeURIComponent(consultationId)}`);

export const openPatientChart = (patientId: string, consultationId?: string, name?: string): void =>
  router.push(patientChartHref(patientId, consultationId, name));

export const openPrescription = (prescriptionId: string): void =>
  router.push(`/prescription/${encodeURIComponent(prescriptionId)}`);
