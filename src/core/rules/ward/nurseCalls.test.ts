/*
 * Pins which condition wins when several hold at once, and when a held key is used again. The
 * table's rows overlap on purpose, so swapping two checks makes one fail.
 */
import { nurseCallActionState, nurseCallAttemptKey, nurseCallAttemptKeyAfterCancel } from './nurseCalls';

test.each([
  ['submitted', true, true, { accessError: true, stale: true }, 'access-error'],
  ['resolved', true, true, { stale: true }, 'stale'],
  ['resolved', true, true, {}, 'resolved'],
  ['acknowledged', true, true, {}, 'active'],
  ['unheard-of', true, true, {}, 'submitting'],
  [undefined, false, true, {}, 'retry'],
  [undefined, false, false, {}, 'idle'],
])('%#: the first state that applies is the one', (status, isSending, hasFailed, options, state) => {
  expect(nurseCallActionState(status, isSending, hasFailed, options)).toBe(state);
});

test('a call that is sent again keeps its key, unless it was given up', () => {
  const after = (keeps: boolean) =>
    nurseCallAttemptKey(nurseCallAttemptKeyAfterCancel('held', keeps), false, () => 'new');
  // Giving up turns 'held' into null, so the next attempt makes a key; a fresh call makes one
  // although a key is held.
  expect([after(true), after(false), nurseCallAttemptKey('held', true, () => 'new')]).toEqual(['held', 'new', 'new']);
});
