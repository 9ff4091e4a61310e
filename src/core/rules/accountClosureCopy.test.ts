/*
 * Checks one known status and one unknown, which gets the fallback wording.
 */
import { closureStatusCopy } from './accountClosureCopy';

test('a closure in a state that the app does not know is under way', () => {
  expect(['completed', 'paused'].map((status) => closureStatusCopy(status).label)).toEqual([
    ...['Account closed', 'Deletion request in progress'],
  ]);
});
