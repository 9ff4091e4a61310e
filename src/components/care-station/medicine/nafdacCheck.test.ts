import { badgeOf, readNafdacCheck, verdictOf } from './nafdacCheck';

const PERMITTED = { ppmvCounterGate: { allowedAtPpmvCounter: true } };
const REFUSED = { ppmvCounterGate: { allowedAtPpmvCounter: false } };

it.each([
  [PERMITTED, false, 'success', /Permitted OTC/, 'OTC PERMITTED'],
  [{ data: { drugClass: 'pom' } }, true, 'success', /POM Unlocked/, 'POM UNLOCKED (e-Rx)'],
  [{ ...PERMITTED, drugClass: 'pom' }, false, 'error', /^POM Restricted/, 'POM RESTRICTED'],
  [{ ...REFUSED, drugClass: 'pom' }, true, 'error', /^POM Restricted/, 'POM RESTRICTED'],
  [{ ...PERMITTED, productDetails: { drugClass: 'controlled' } }, true, 'error', /Illegal/, 'CONTROLLED SUBSTANCE'],
  [{ ...PERMITTED, authenticityStatus: 'counterfeit_flagged' }, false, 'error', /counterfeit/, 'COUNTERFEIT FLAGGED'],
  [{ ...PERMITTED, noMedicineDetected: true }, false, 'error', /No registered medicine/, 'NOT RECOGNISED'],
  [{}, false, 'error', /No registered medicine/, 'NOT RECOGNISED'],
])('judges %j', (answer, hasRx, variant, message, badge) => {
  const result = readNafdacCheck(answer);
  expect(verdictOf(result, 'Amoxicillin', hasRx)).toEqual({ variant, message: expect.stringMatching(message) });
  expect(badgeOf(result, hasRx).label).toBe(badge);
});
