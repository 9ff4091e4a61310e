import { datedNotes, takenAt } from './takenAt';

const at = (text: string) => new Date(text).getTime();

test.each([
  ['later that day', '2026-12-27T09:05:59', '2026-12-27T14:00', '2026-12-27T09:05:59'],
  ["after New Year's Eve", '2026-12-31T23:50:59', '2027-01-01T02:00', '2026-12-31T23:50:59'],
  ['by a phone whose clock is ahead', '2026-12-27T14:10:59', '2026-12-27T14:00', '2026-12-27T14:00'],
])('a reading that arrives %s stands where it belongs', (_, taken, recorded, shown) => {
  expect(takenAt(datedNotes(at(taken), 'In bed'), at(recorded))).toBe(at(shown));
});
