import { PLACES } from './places';
import { faultsOf, type Spoil, trialsOf, withData, wordsAt } from './spoilt';
import { VIEWS } from './views';

const refused =
  (status: number): Spoil =>
  (answer) => ({ ...answer, status, body: '{"success":false,"message":"Not just now"}' });

const FAILURES: Record<string, Spoil> = {
  'a 403': refused(403),
  'a 500': refused(500),
  'a web page': (answer) => ({ ...answer, status: 200, body: '<!doctype html><title>Buy data</title>' }),
  'no answer': () => new Promise(() => {}),
};

/** How the app says that there is nothing. */
const NOTHING = /^No \w|^Nothing |^Nobody |\bis (empty|clear|healthy)\b|^All (clear|caught up)/;

/** These do so on purpose. */
const CALLS_IT_EMPTY: string[] = ['/imaging/new-order'];

test.each([...PLACES, ...VIEWS])('$name stands failed reads, and calls none of them empty', async (place) => {
  for (const trial of await trialsOf(place)) {
    const whenFull = await wordsAt(trial, (answer) => answer);
    const whenEmpty = await wordsAt(
      trial,
      withData(() => []),
    );
    const emptiness = whenEmpty.filter((word) => NOTHING.test(word) && !whenFull.includes(word));
    for (const [failure, spoil] of Object.entries(FAILURES)) {
      const words = await wordsAt(trial, spoil);
      const claims = CALLS_IT_EMPTY.includes(place.at) ? [] : words.filter((word) => emptiness.includes(word));
      expect({ failure, faults: [...faultsOf(words), ...claims] }).toEqual({ failure, faults: [] });
    }
  }
});
