/** How a patient stands with the day's doses, on their own home screen. */
export const patientMedicationSummary = (state: string, taken: number, due: number): string =>
  state === 'unavailable' ? 'Unavailable' : `${taken}/${due} taken`;
