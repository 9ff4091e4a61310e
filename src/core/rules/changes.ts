import { isRecord } from '@/core/base/readers';

/**
 * What a person made of a set, put over the latest one: a colleague's changes since it was shown stay. Records are taken
 * field by field, lists of texts or numbers entry by entry; of all else, what was changed stands whole.
 *
 *     rebase(['read', 'bill'], ['read'], ['read', 'bill', 'print'])  // ['read', 'print']
 */
export function rebase<Value>(shown: Value, edited: Value, latest: Value): Value;
export function rebase(shown: unknown, edited: unknown, latest: unknown): unknown {
  if (isSame(shown, edited)) return latest;
  if (isSet(shown) && isSet(edited) && isSet(latest)) {
    const added = edited.filter((entry) => !shown.includes(entry) && !latest.includes(entry));
    return [...latest.filter((entry) => edited.includes(entry) || !shown.includes(entry)), ...added];
  }
  if (isRecord(shown) && isRecord(edited) && isRecord(latest)) {
    const names = new Set([...Object.keys(latest), ...Object.keys(edited)]);
    return Object.fromEntries(
      [...names]
        .map((name) => [name, rebase(shown[name], edited[name], latest[name])] as const)
        .filter(([, value]) => value !== undefined),
    );
  }
  return edited;
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

const isSet = (value: unknown): value is (string | number)[] =>
  Array.isArray(value) && value.every((entry) => typeof entry === 'string' || typeof entry === 'number');
