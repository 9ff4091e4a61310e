import { extractBiomarkerFindings, normalizeRawFindings } from './biomarkers';

test.each([
  [{ flag: 'High' }, 'high'],
  [{ status: 'low', isCritical: true }, 'critical'],
  [{ name: 'Malaria RDT', interpretation: 'Positive' }, 'critical'],
  [{ name: 'Hepatitis C', flag: 'positive' }, 'normal'],
  [{ name: 'Potassium', value: 7.1, status: 'final', flag: 'critical' }, 'critical'],
  [{ status: 'Critical low' }, 'critical'],
  [{ status: 'high', interpretation: 'Panic' }, 'critical'],
  [{ flag: 'H', status: 'normal' }, 'high'],
  [{ flag: 'not critical' }, 'normal'],
  [{ name: 'Potassium', value: 7.1, interpretation: 'Critical value.' }, 'critical'],
  // The laboratory's comment on the whole order.
  [{ name: 'White cells', flag: 'normal', interpretation: 'Severe microcytic anaemia.' }, 'normal'],
])('%j is %s', (item, status) => expect(normalizeRawFindings([item])[0]?.status).toBe(status));

test('a flag that is not understood travels with its finding, and a 0 is a value', () => {
  expect(
    normalizeRawFindings([{ testName: 'Eosinophils', value: 0, flag: 'Abnormal', status: 'final' }]),
  ).toMatchObject([{ name: 'Eosinophils', value: 0, status: 'normal', flag: 'Abnormal' }]);
});

test('the first list that holds records is opened one level deep, unless results are handed in', () => {
  const consultation = { findings: ['text'], labOrders: [{ tests: [{ name: 'Hb' }, 'WBC'] }, { name: 'Widal' }] };
  const names = (explicit: unknown[]) => extractBiomarkerFindings(consultation, explicit).map(({ name }) => name);
  expect(names([])).toEqual(['Hb', 'WBC', 'Widal']);
  expect(names([{ name: 'Urea' }])).toEqual(['Urea']);
});
