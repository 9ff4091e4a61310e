import { PLACES } from './places';
import { faultsOf, trialsOf, withData, wordsAt } from './spoilt';
import { VIEWS } from './views';

/** The same lists and records, with something else in every field that holds neither. */
const withLeaves = (leaf: (name: string, value: unknown) => unknown) => (data: unknown) =>
  JSON.parse(JSON.stringify(data ?? null, (name, value) => (typeof value === 'object' ? value : leaf(name, value))));

/** Without these a row is dropped, and nothing of it would be tried. */
const isName = (name: string) => /^id$|Id$|^(status|workflowStatus)$/.test(name);

const SHAPES = {
  'as they should be': (data: unknown) => data,
  'records for texts, texts for numbers': withLeaves((name, value) =>
    isName(name) ? value : typeof value === 'string' ? {} : 'many',
  ),
  'nonsense for dates, null for numbers': withLeaves((name, value) =>
    isName(name) ? value : typeof value === 'string' ? 'soon' : null,
  ),
  'numbers for the lists and records inside': (data: unknown) => {
    const flatten = (row: unknown) =>
      Object.fromEntries(
        Object.entries(row ?? {}).map(([name, value]) => [name, typeof value === 'object' ? 7 : value]),
      );
    return Array.isArray(data) ? data.map(flatten) : flatten(data);
  },
};

test.each([...PLACES, ...VIEWS])('$name stands fields of the wrong type', async (place) => {
  // Rows outlive these answers, and so what they open is tried with them too.
  for (const trial of new Set([place, ...(await trialsOf(place))])) {
    for (const [shape, change] of Object.entries(SHAPES)) {
      const words = await wordsAt(trial, withData(change));
      expect({ shape, faults: faultsOf(words) }).toEqual({ shape, faults: [] });
    }
  }
});
