import { badgeOf, readNafdacCheck, verdictOf } from './nafdacCheck';

const REFUSED = { ppmvCounterGate: { allowedAtPpmvCounter: false } };

it.each([
  [{}, false, 'success', /Permitted OTC/, 'OTC PERMITTED'],
  [{ data: { drugClass: 'pom' } }, true, 'success', /POM Unlocked/, 'POM UNLOCKED (e-Rx)'],
  [{ ...REFUSED, drugClass: 'pom' }, false, 'error', /^POM Restricted/, 'POM RESTRICTED'],
  [{ ...REFUSED, productDetails: { drugClass: 'controlled' } }, true, 'error', /Illegal/, 'CONTROLLED SUBSTANCE'],
  [{ authenticityStatus: 'counterfeit_flagged' }, false, 'error', /counterfeit/, 'COUNTERFEIT FLAGGED'],
])('judges %j', (answer, hasRx, variant, message, badge) => {
  const result = readNafdacCheck(answer);
  expect(verdictOf(result, 'Amoxicillin', hasRx)).toEqual({ variant, message: expect.stringMatching(message) });
  expect(badgeOf(result, hasRx).label).toBe(badge);
});
