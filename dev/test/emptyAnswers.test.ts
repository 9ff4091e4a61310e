import { PLACES } from './places';
import { faultsOf, trialsOf, withData, wordsAt } from './spoilt';
import { VIEWS } from './views';

test.each([...PLACES, ...VIEWS])('$name stands answers with nothing in them', async (place) => {
  for (const trial of await trialsOf(place)) {
    for (const data of [null, {}, [], [null], [{}]]) {
      const words = await wordsAt(
        trial,
        withData(() => data),
      );
      expect({ data, faults: faultsOf(words) }).toEqual({ data, faults: [] });
    }
  }
});
