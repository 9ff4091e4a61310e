import { PLACES } from './places';
import { faultsOf, withData, wordsAt } from './spoilt';

test.each(PLACES)('$at stands answers with nothing in them', async (place) => {
  for (const data of [null, {}, [], [null], [{}]]) {
    const words = await wordsAt(
      place,
      withData(() => data),
    );
    expect({ data, faults: faultsOf(words) }).toEqual({ data, faults: [] });
  }
});
