/*
 * Covers the reading of site types, the explanation of a cover setting and the limits on a reason
 * for turning it off.
 */
import { centralCoverDefaultFor, describeCentralCover, siteTypeLabel, validateCoverOffReason } from './centralCover';

test('site types are read however they are written', () => {
  // Case, hyphens and repeated spaces make no difference, aliases end at one label, and null falls
  // back to "site".
  const labels = ['Radiology Centre', 'independent-practice', 'PPMV', 'lab', 'eye  clinic', null].map(siteTypeLabel);
  expect(labels).toEqual([
    ...['radiology centre', 'private practice', 'medicine store (PPMV)', 'laboratory', 'eye clinic', 'site'],
  ]);
  expect(['PPMV', ' Pharmacy ', 'hospital'].map(centralCoverDefaultFor)).toEqual([true, true, false]);
});

test.each([
  [{ source: 'explicit', enabled: true }, 'Your site admin turned this on.'],
  [{ source: 'explicit', reason: 'Own doctors on call' }, 'Your site admin turned this off: "Own doctors on call"'],
  [{ source: 'explicit' }, 'Your site admin turned this off.'],
  [{ source: 'agreement' }, 'It is on because your site has a Quenmara cover agreement.'],
  [{ source: 'default', defaultEnabled: true }, 'It is on because it is the default for a clinic.'],
  [{ source: 'default' }, 'It is off because a clinic has to opt in.'],
])('%j is explained', (setting, why) => {
  // Each row overrides a clinic whose cover is off and not on by default, so a row states just
  // what matters to its sentence.
  const described = describeCentralCover({ siteType: 'clinic', enabled: false, defaultEnabled: false, ...setting });
  expect(described.why).toBe(why);
});

test('a reason for turning cover off is neither missing nor an essay', () => {
  // Two letters between spaces are too short, because the spaces don't count.
  expect(validateCoverOffReason(' no ')).toMatchObject({ ok: false, error: expect.stringContaining('at least 3') });
  expect(validateCoverOffReason('x'.repeat(301))).toMatchObject({ ok: false, error: expect.stringContaining('300') });
  // 302 characters as typed, but exactly 300 once trimmed, which is still allowed.
  expect(validateCoverOffReason(` ${'x'.repeat(300)} `)).toEqual({ ok: true, reason: 'x'.repeat(300) });
});
