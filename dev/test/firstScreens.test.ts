import { act, screen } from '@testing-library/react-native';

import { ACCOUNTS } from '../server/people';
import { openApp } from './app';
import { playForeground } from './foreground';
import { faultsOf, wordsOf } from './spoilt';

const bringToFront = playForeground();

async function wait(seconds: number) {
  for (let second = 0; second < seconds; second += 1) await act(() => jest.advanceTimersByTimeAsync(1_000));
}

const NAMES = ACCOUNTS.filter(({ owes }) => !owes).map(({ user }) => user.email.split('@')[0] ?? '');

test.each(NAMES)('%s lands on a screen of work', async (as) => {
  await openApp('/', { as });
  await screen.findAllByRole('tab', {}, { timeout: 5_000 });
  await wait(2);
  const words = wordsOf(screen.toJSON());
  expect([...faultsOf(words), ...words.filter((word) => /^(Something went wrong|Loading)/.test(word))]).toEqual([]);
});

/** Data is dear. No poll comes more than four times a minute: what does is asked by a badge and a screen apart. */
test.each(['doctor', 'nurse', 'pharmacist', 'lab-technician'])(
  'the first screen of %s asks nothing twice, and rests in the background',
  async (as) => {
    const { received } = await openApp('/', { as });
    await screen.findAllByRole('tab', {}, { timeout: 5_000 });
    await wait(5);
    const during = async (seconds: number) => {
      const before = received.length;
      await wait(seconds);
      return received.slice(before).map(({ method, path, query }) => `${method} ${path} ${JSON.stringify(query)}`);
    };
    const minute = await during(60);
    expect(minute.filter((one) => minute.filter((other) => other === one).length > 4)).toEqual([]);

    await bringToFront(false);
    expect(new Set(await during(60))).toEqual(new Set(['POST /presence/heartbeat {}']));
  },
);
