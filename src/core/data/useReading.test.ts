import { act, renderHook } from '@testing-library/react-native';

import { apiClient } from '@/core/api/client';
import { ApiError, GENERIC_ERROR_MESSAGE } from '@/core/api/errors';
import { netStatus } from '@/core/api/netStatus';

import { playForeground } from '../../../dev/test/foreground';
import { asyncStorageCache, clearReadCache, makeCacheEntry } from './readCache';
import { staggerFromKey, useCachedQuery } from './useCachedQuery';
import { useLoad, useLoadParts } from './useLoad';
import { usePoll, type PollOptions } from './usePoll';

const bringToFront = playForeground();

/** A server that answers when told to, in any order. */
function server<Data = unknown>() {
  const calls: { answer: (data: Data) => Promise<void>; fail: (failure: unknown) => Promise<void> }[] = [];
  const read = jest.fn(
    () =>
      new Promise<Data>((resolve, reject) =>
        calls.push({
          answer: (data) => act(async () => resolve(data)),
          fail: (failure) => act(async () => reject(failure)),
        }),
      ),
  );
  const call = (number: number) => {
    const made = calls[number - 1];
    if (!made) throw new Error(`Only ${calls.length} calls were made`);
    return made;
  };
  return { read, call };
}

const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

describe('usePoll', () => {
  const poll = (read: () => Promise<unknown>, options: Partial<PollOptions> = {}) =>
    renderHook((changed: Partial<PollOptions>) => usePoll(read, { interval: 1000, ...options, ...changed }), {
      initialProps: {},
    });

  it('reads at once and then at its interval, while it is enabled, looked at and in front', async () => {
    const { read, call } = server();
    const { result, rerender } = poll(read);
    expect(result.current).toMatchObject({ loading: true, data: undefined });
    await call(1).answer('a');
    expect(result.current).toMatchObject({ loading: false, data: 'a', stale: false, updatedAt: Date.now() });

    await wait(1000);
    expect(read).toHaveBeenCalledTimes(2);
    await bringToFront(false);
    await wait(5000);
    expect(read).toHaveBeenCalledTimes(2);
    await bringToFront(true);
    expect(read).toHaveBeenCalledTimes(3);
    rerender({ focused: false });
    await wait(5000);
    rerender({ enabled: false });
    await wait(5000);
    expect(read).toHaveBeenCalledTimes(3);
  });

  it('calls its data old while nothing answers, after three turns and not for a moment', async () => {
    const { read, call } = server();
    const { result } = poll(read, { interval: 10_000 });
    await call(1).answer('a');
    await bringToFront(false);
    await wait(60_000);
    await bringToFront(true);
    await wait(2_000);
    expect(result.current.stale).toBe(false);
    await wait(1_000);
    expect(result.current).toMatchObject({ stale: true, error: null });
    await call(2).answer('b');
    expect(result.current).toMatchObject({ data: 'b', stale: false });
    await wait(29_000);
    expect(result.current.stale).toBe(false);
    await wait(15_000);
    expect(result.current.stale).toBe(true);
  });

  it('puts a change that was made before the first answer into it', async () => {
    const { read, call } = server<string>();
    const { result } = renderHook(() => usePoll(read, { interval: 1000 }));
    act(() => result.current.update((mode) => `${mode} changed`));
    await call(1).answer('a');
    await wait(1000);
    expect(result.current.data).toBe('a changed');
    await call(2).answer('b');
    expect(result.current.data).toBe('b');
  });

  it('keeps what it shows when a read fails, and goes on', async () => {
    const { read, call } = server();
    const { result } = poll(read);
    await call(1).answer('a');
    await wait(1000);
    await call(2).fail(new ApiError(401, 'Session expired', undefined, undefined, true));
    expect(result.current).toMatchObject({ data: 'a', stale: true, accessError: null });
    expect(result.current.error?.message).toBe('Session expired');
    await wait(1000);
    await call(3).answer('b');
    expect(result.current).toMatchObject({ data: 'b', stale: false, error: null });
  });

  it('stops after a lasting refusal until a refresh succeeds', async () => {
    const { read, call } = server();
    const { result } = poll(read);
    await call(1).fail(new ApiError(403, 'No', 'CREDENTIAL_REQUIRED'));
    expect(result.current.accessError?.title).toBe('Credentials required');
    await wait(5000);
    expect(read).toHaveBeenCalledTimes(1);
    act(() => void result.current.refresh());
    expect(result.current.loading).toBe(true);
    await call(2).answer('a');
    expect(result.current.accessError).toBeNull();
    expect(read).toHaveBeenCalledTimes(3);
  });

  it("drops a former key's rows at once, and its late answer", async () => {
    const { read, call } = server();
    const { result, rerender } = poll(read, { pollKey: 'fac-1' });
    await call(1).answer('rows of 1');
    await wait(1000);
    rerender({ pollKey: 'fac-2' });
    expect(result.current).toMatchObject({ data: undefined, loading: true });
    await call(2).answer('late rows of 1');
    expect(result.current.data).toBeUndefined();
    await call(3).answer('rows of 2');
    expect(result.current.data).toBe('rows of 2');
  });

  it('ignores an answer that was asked for before the one shown', async () => {
    const { read, call } = server();
    const { result } = poll(read);
    const refreshed = jest.fn();
    act(() => void result.current.refresh().then(refreshed));
    await call(2).answer('new');
    expect(refreshed).toHaveBeenCalled();
    await call(1).answer('old');
    expect(result.current.data).toBe('new');
  });

  it('leaves unchanged rows the same objects, also when they have moved', async () => {
    const { read, call } = server<{ id: string; name: string }[]>();
    const { result } = renderHook(() => usePoll(read, { interval: 1000 }));
    await call(1).answer([
      { id: '1', name: 'Ada' },
      { id: '2', name: 'Bola' },
    ]);
    const former = result.current.data;
    await wait(1000);
    await call(2).answer([
      { id: '1', name: 'Ada' },
      { id: '2', name: 'Bola' },
    ]);
    expect(result.current.data).toBe(former);
    await wait(1000);
    await call(3).answer([
      { id: '2', name: 'Bola' },
      { id: '3', name: 'Chidi' },
    ]);
    expect(result.current.data?.[0]).toBe(former?.[1]);
    expect(result.current.data).toHaveLength(2);
  });

  it('has one timer and one answer for all that share a name, and forgets it with the last', async () => {
    const { read, call } = server();
    const badge = poll(read, { share: 'queue' });
    const screen = poll(read, { share: 'queue' });
    await call(1).answer('a');
    expect([badge.result.current.data, screen.result.current.data]).toEqual(['a', 'a']);
    await wait(1000);
    expect(read).toHaveBeenCalledTimes(2);
    badge.unmount();
    await wait(1000);
    expect(read).toHaveBeenCalledTimes(3);
    screen.unmount();
    await wait(5000);
    expect(read).toHaveBeenCalledTimes(3);
    expect(poll(read, { share: 'queue' }).result.current.data).toBeUndefined();
  });

  it('makes a read anew that a gate has held', async () => {
    const { read, call } = server();
    const { result } = poll(read);
    const refreshed = jest.fn();
    act(() => void result.current.refresh().then(refreshed));
    act(() => apiClient.notifyGateCleared());
    expect(read).toHaveBeenCalledTimes(3);
    await call(3).answer('a');
    expect(refreshed).toHaveBeenCalled();
    expect(result.current).toMatchObject({ data: 'a', loading: false });
  });
});

describe('useLoad', () => {
  it('reads on opening and with a new key; without a key, nothing', async () => {
    const { read, call } = server();
    const { result, rerender } = renderHook((key: string | null) => useLoad(key, read), { initialProps: 'a' });
    await call(1).answer('of a');
    rerender('b');
    expect(result.current).toMatchObject({ data: undefined, loading: true });
    await call(2).answer('of b');
    expect(result.current.data).toBe('of b');
    rerender(null);
    expect(result.current).toMatchObject({ data: undefined, loading: false });
    await result.current.reload();
    expect(read).toHaveBeenCalledTimes(2);
  });

  it('reads again when the app comes back to the front', async () => {
    const { read, call } = server();
    renderHook(() => useLoad('chart', read));
    await call(1).answer('an hour ago');
    await bringToFront(false);
    await bringToFront(true);
    expect(read).toHaveBeenCalledTimes(2);
  });

  it.each([
    ['useLoad', useLoad],
    ['useCachedQuery', useCachedQuery],
  ])('reads again once the network is back, for who waits for it on the screen: %s', async (_, useRead) => {
    const { read, call } = server();
    const { result, unmount } = renderHook(() => useRead<unknown>('adm-1', read));
    await wait(200);
    await call(1).fail(new ApiError(0, 'No network'));
    await act(async () => netStatus.report(true));
    await wait(0);
    await call(2).answer('a');
    expect(result.current).toMatchObject({ data: 'a', error: null });

    act(() => void result.current.refresh());
    await call(3).fail(new ApiError(0, 'No network'));
    unmount();
    await act(async () => netStatus.report(true));
    await wait(0);
    expect(read).toHaveBeenCalledTimes(3);
  });

  it("keeps a former search's rows until the new ones are in", async () => {
    const { read, call } = server();
    const { result, rerender } = renderHook((text: string) => useLoad(text, read, { keep: true }), {
      initialProps: 'ad',
    });
    await call(1).answer(['Ada', 'Adaeze']);
    rerender('ada');
    expect(result.current).toMatchObject({ data: ['Ada', 'Adaeze'], loading: false, isRevalidating: true });
    await call(2).fail('');
    expect(result.current).toMatchObject({ data: ['Ada', 'Adaeze'], stale: true });
  });

  it('words a failure that has no words', async () => {
    const { read, call } = server();
    const { result } = renderHook(() => useLoad('a', read, { fail: 'Could not load the visit.' }));
    await call(1).fail(new ApiError(500, GENERIC_ERROR_MESSAGE));
    expect(result.current.error).toMatchObject({ status: 500, message: 'Could not load the visit.' });
    act(() => void result.current.reload());
    await call(2).fail(new ApiError(403, GENERIC_ERROR_MESSAGE, 'QUEUE_SCOPE_DENIED'));
    expect(result.current.accessError?.message).toMatch(/another facility/);
  });

  it('shows parts without those that failed, unless one was needed', async () => {
    const facility = server();
    const wallet = server();
    const { result } = renderHook(() => useLoadParts('f', { facility: facility.read }, { wallet: wallet.read }));
    await facility.call(1).answer('Lagoon');
    await wallet.call(1).answer(500);
    act(() => void result.current.reload());
    await facility.call(2).answer('Lagoon Clinic');
    await wallet.call(2).fail(new Error('No wallet'));
    expect(result.current.data).toEqual({
      facility: 'Lagoon Clinic',
      wallet: 500,
      failed: { wallet: new Error('No wallet') },
    });
    act(() => void result.current.reload());
    await wallet.call(3).answer(600);
    await facility.call(3).fail(new Error('Down'));
    expect(result.current).toMatchObject({ data: { wallet: 500 }, error: new Error('Down'), stale: true });
  });

  it('has a failed part as it is held by then, not as it was when the load began', async () => {
    const [facility, wallet] = [server<string>(), server<number>()];
    const { result } = renderHook(() => useLoadParts('f', { facility: facility.read }, { wallet: wallet.read }));
    await facility.call(1).answer('Lagoon');
    await wallet.call(1).answer(500);
    let load: Promise<void> | undefined;
    act(() => void (load = result.current.reload()));
    act(() => void result.current.reload());
    await facility.call(3).answer('Lagoon');
    await facility.call(2).answer('Lagoon');
    await wallet.call(2).answer(700);
    await wallet.call(3).fail(new Error('No wallet'));
    await load;
    expect(result.current.data?.wallet).toBe(700);
  });
});

describe('useCachedQuery', () => {
  const query = (read: () => Promise<unknown>, key = 'pro.practice.me') =>
    renderHook((changed: { focused?: boolean }) => useCachedQuery(key, read, changed), { initialProps: {} });

  it('shows what was kept, then the fresh answer, and keeps that', async () => {
    await asyncStorageCache.write('pro.practice.me', makeCacheEntry('kept', Date.now() - 300_001));
    const { read, call } = server();
    const { result } = query(read);
    expect(result.current.loading).toBe(true);
    await wait(0);
    expect(result.current).toMatchObject({ data: 'kept', fromCache: true, stale: true, loading: false });
    await wait(staggerFromKey('pro.practice.me'));
    await call(1).answer('fresh');
    expect(result.current).toMatchObject({ data: 'fresh', fromCache: false, stale: false });
    expect(result.current.lastUpdatedAt).toBe(Date.now());
    expect(await asyncStorageCache.read('pro.practice.me')).toMatchObject({ data: 'fresh' });
  });

  it('reads again on refocus, but not at once after the last time', async () => {
    const { read } = server();
    const { rerender } = query(read);
    await wait(180);
    rerender({ focused: false });
    rerender({ focused: true });
    await wait(1000);
    expect(read).toHaveBeenCalledTimes(1);
    rerender({ focused: false });
    rerender({ focused: true });
    await wait(380);
    expect(read).toHaveBeenCalledTimes(2);
  });

  it('goes on being read once the clock was set back', async () => {
    const read = jest.fn(async () => 'mine');
    renderHook(() => useCachedQuery('pro.practice.me', read, { interval: 10_000 }));
    await wait(15_000);
    const before = read.mock.calls.length;
    jest.setSystemTime(Date.now() - 3_600_000);
    await wait(30_000);
    expect(read).toHaveBeenCalledTimes(before + 3);
  });

  it('asks once for all who use it, and again after the last has left', async () => {
    const { read, call } = server();
    const [layout, drawer] = [query(read), query(read)];
    await wait(180);
    expect(read).toHaveBeenCalledTimes(1);
    await call(1).answer('mine');
    expect([layout.result.current.data, drawer.result.current.data]).toEqual(['mine', 'mine']);
    layout.unmount();
    drawer.unmount();
    query(read);
    await wait(180);
    expect(read).toHaveBeenCalledTimes(2);
  });

  it('drops everything when the cache is cleared, and reads again', async () => {
    const { read, call } = server();
    const { result } = query(read);
    await wait(180);
    await call(1).answer('of the sandbox');
    act(() => void result.current.refresh());
    await act(() => clearReadCache());
    expect(result.current).toMatchObject({ data: undefined, loading: true });
    await call(2).answer('late, of the sandbox');
    expect(result.current.data).toBeUndefined();
    expect(await asyncStorageCache.read('pro.practice.me')).toBeUndefined();
    await wait(180);
    await call(3).answer('live');
    expect(result.current.data).toBe('live');
  });

  it('spreads the first reads by their keys', () => {
    expect(['', 'a', 'pro.consults.myConsultations', 'pro.practice.me'].map((key) => staggerFromKey(key))).toEqual([
      0, 97, 25, 137,
    ]);
    expect(staggerFromKey('a', 0)).toBe(0);
  });
});

test('what a write has made known outranks a read that was already under way', async () => {
  const { read, call } = server<string[]>();
  const { result } = renderHook(() => useLoad('ward', read));
  await call(1).answer(['Ada', 'Musa']);
  act(() => void result.current.refresh());
  act(() => result.current.update((names) => names.slice(1)));
  await call(2).answer(['Ada', 'Musa']);
  expect(result.current).toMatchObject({ data: ['Musa'], isRefreshing: false });
});

test('what alone gets no answer is asked again at once, and then with growing pauses', async () => {
  const { read } = server();
  read.mockImplementation(() => Promise.reject(new ApiError(0, 'No answer')));
  const { result } = renderHook(() => useLoad('adm-1', read));
  await wait(0);
  const neighbours = setInterval(() => netStatus.report(true), 100);
  await wait(200);
  expect(read).toHaveBeenCalledTimes(2);
  await wait(30_000);
  expect(read.mock.calls.length).toBeGreaterThan(3);
  expect(read.mock.calls.length).toBeLessThan(8);

  // Back after a long silence of everything, nobody waits for longer.
  clearInterval(neighbours);
  await wait(600_000);
  const before = read.mock.calls.length;
  read.mockResolvedValue('a');
  await act(async () => netStatus.report(true));
  await wait(0);
  expect(read).toHaveBeenCalledTimes(before + 1);
  expect(result.current).toMatchObject({ data: 'a', error: null });
});

test('an answer that is in is shown though a later read got none, but not what the server has closed since', async () => {
  const { read, call } = server<string>();
  const { result } = renderHook(() => useLoad('adm-1', read));
  act(() => void result.current.refresh());
  await call(2).fail(new ApiError(0, 'No answer'));
  await call(1).answer('a');
  expect(result.current).toMatchObject({ data: 'a', error: null, stale: false });

  act(() => void result.current.refresh());
  act(() => void result.current.refresh());
  await call(4).fail(new ApiError(403, 'Not yours any more'));
  await call(3).answer('b');
  expect(result.current).toMatchObject({ data: 'a', accessError: { status: 403 } });
});
