/*
 * Checks that words for the collection mode are matched without regard to case or outer blanks,
 * and that unknown ones take the fallback.
 */
import { normalizeCollectionMode, toLegacyFeeModel } from './commercialTerms';

test('collection modes under their older words', () => {
  expect([' AddOn', 'DEDUCTED', null].map((word) => normalizeCollectionMode(word))).toEqual([
    ...['markup_on_top', 'commission_deducted', 'markup_on_top'],
  ]);
  expect(normalizeCollectionMode('other', 'commission_deducted')).toBe('commission_deducted');
  expect(['commission_deducted', ''].map(toLegacyFeeModel)).toEqual(['deducted', 'add_on']);
});
