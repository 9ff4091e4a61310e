import { latestVitals } from './latestVitals';

test('the newest of each sign counts, and an older record changes nothing', () => {
  const visit = { bp: '180/120', temp: 36.5, recordedAt: '2026-12-26T08:00:00Z' };
  const later = { vitals: { temperature: 39.4 }, recordedAt: '2026-12-26T10:00:00Z' };
  expect(latestVitals(visit, later)).toMatchObject({ bp: '180/120', temp: '39.4' });
  expect(latestVitals(visit, { ...later, recordedAt: '2026-11-01T10:00:00Z' })).toMatchObject({ temp: '36.5' });
});
