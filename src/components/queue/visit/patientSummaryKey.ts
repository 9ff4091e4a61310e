/** Under this key the device keeps the summary of a consultation's patient; whoever changes the record removes it. */
export const patientSummaryKey = (consultationId: string): string => `pro.patientSummary.${consultationId}`;
