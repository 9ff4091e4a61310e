import type { Href } from 'expo-router';

/** Under this key the device keeps the summary of a consultation's patient; whoever changes the record removes it. */
export const patientSummaryKey = (consultationId: string): string => `pro.patientSummary.${consultationId}`;

/** The patient's chart. The consultation, where there is one, is what entitles the clinician to its summary. */
export function patientChartHref(patientId: string, consultationId?: string | null, name?: string | null): Href {
  const [patient, consultation, called] = [patientId, consultationId ?? '', name ?? ''].map(encodeURIComponent);
  return `/patient/${patient}?consultationId=${consultation}&name=${called}`;
}
