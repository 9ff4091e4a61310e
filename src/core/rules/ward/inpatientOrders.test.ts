/*
 * Sends raw form text through the normalizer and hands the result to the validator, so the checks
 * see what a filled-in form would give them. One shared lab form serves as the base, and a case
 * overrides just the fields it is about.
 */
import { normalizeInpatientOrderPayload, validateInpatientOrderPayload } from './inpatientOrders';

const FORM = { type: 'lab', description: ' Bloods ', priority: '', orderType: 'other', frequency: ' ', assignedTo: '' };
const order = (typed: object) => normalizeInpatientOrderPayload({ ...FORM, entries: 'CBC\n U&E ,,', ...typed });

test('an order carries what its type needs, and nothing typed for another', () => {
  const common = { description: 'Bloods', priority: 'routine' };
  expect(order({})).toEqual({ ...common, type: 'lab', tests: ['CBC', 'U&E'] });
  expect(order({ type: 'nursing' })).toEqual({ ...common, type: 'nursing', orderType: 'other' });
  expect(order({ type: 'diet', frequency: 'Daily' })).toEqual({ ...common, type: 'diet' });
});

// 'x,' twenty times over splits into 20 entries, because the blank piece after the last comma is
// dropped; one more crosses the limit.
test.each([
  [{ entries: 'x,'.repeat(20) }, null],
  [{ entries: 'x,'.repeat(21) }, 'Enter no more than 20 test entries'],
  [{ entries: 'x'.repeat(201) }, 'Each test must be 200 characters or fewer'],
  [{ type: 'imaging', entries: ' , ' }, 'Enter at least one study'],
  [{ description: ' ', entries: '' }, 'Order instructions are required'],
])('%#: what is wrong with an order', (typed, fault) => {
  expect(validateInpatientOrderPayload(order(typed))).toBe(fault);
});
