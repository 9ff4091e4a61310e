import { fireEvent, render, screen } from '@testing-library/react-native';

import { classifyAccessError } from '@/core/data/accessErrors';
import { ApiError } from '@/core/api/errors';
import { asError } from '@/core/data/Reading';
import type { ReadResult } from '@/core/data/useReading';

import { Phone } from '../../../dev/test/Phone';
import { Text } from '../Text';
import { ListScreen } from './ListScreen';
import { type ListStateOptions } from './ListState';

const read: ReadResult<string[]> = {
  ...{ data: undefined, loading: false, isRefreshing: false, isRevalidating: false, error: null, accessError: null },
  ...{ stale: false, updatedAt: 1, refresh: jest.fn(async () => {}) },
};
const error = new Error('No signal');
const accessError = classifyAccessError(new ApiError(403, 'No', 'QUEUE_SCOPE_DENIED'));
const held = { data: ['Ada'] };
const failed = { ...held, error, stale: true };
const REFUSED = 'Outside your facility';

test.each<[string, Partial<ReadResult<string[]>>, Partial<ListStateOptions>, string[]]>([
  ['a refusal', { error, accessError }, { noFacility: 'Ask for one' }, [REFUSED]],
  ['no facility', { loading: true }, { noFacility: 'Ask for one' }, ['Ask for one']],
  ['a first load', { loading: true, error }, {}, ['Loading']],
  ['nothing asked yet', {}, {}, ['Loading']],
  ['a failure with nothing held', { error }, {}, ['No signal']],
  ['the words of a failure before the fallback', { error }, { fail: 'No rota' }, ['No signal']],
  ['the fallback for one without', { error: asError(null) }, { fail: 'No rota' }, ['No rota']],
  ['a read that is not running', {}, { idle: { title: 'No rota' } }, ['No rota']],
  ['an error above held rows', failed, { whenStale: 'error' }, ['Ada', 'No signal']],
  ['an empty list', { data: [] }, {}, ['Nobody waits']],
  ['a failure where the last answer was empty', { ...failed, data: [] }, {}, ['No signal']],
  ['rows', held, {}, ['Ada']],
  ['rows after a failed refresh', failed, {}, ['Ada', 'Updated']],
  ['the same, with a notice', failed, { staleNotice: 'May be old' }, ['Ada', 'Updated', 'May be old', 'Retry']],
  ['the same, unsaid', failed, { whenStale: 'nothing' }, ['Ada']],
  ['an error in their place', failed, { whenStale: 'replace' }, ['No signal']],
  ['a refusal in their place', { ...failed, accessError }, {}, [REFUSED]],
  ['a refusal above them', { ...failed, accessError }, { whenRefused: 'banner' }, ['Ada', 'Updated', REFUSED]],
])('a list shows %s', (_, now, options, expected) => {
  const state = { of: { ...read, ...now }, empty: { title: 'Nobody waits' }, ...options };
  render(<ListScreen state={state} data={now.data ?? []} renderItem={({ item }) => <Text>{item}</Text>} />, {
    wrapper: Phone,
  });
  const words = ['Ada', 'Loading', 'Nobody waits', 'Ask for one', 'No signal', 'No rota', REFUSED, 'Updated'];
  const seen = [...words, 'May be old', 'Retry'].filter(
    (text) => screen.queryByText(new RegExp(`^${text}`)) ?? screen.queryByLabelText(text),
  );
  expect(seen.sort()).toEqual(expected.sort());
});

test('the button of an error reads again', () => {
  const state = { of: { ...read, error }, empty: { title: 'Nobody waits' } };
  render(<ListScreen state={state} data={[]} renderItem={() => null} />, { wrapper: Phone });
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  expect(read.refresh).toHaveBeenCalledTimes(1);
});
