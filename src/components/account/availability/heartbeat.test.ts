import { ApiError } from '@/core/api/errors';

import { heartbeatBackoffMs, sendHeartbeatWithRetry } from './heartbeat';

/** Sends with these outcomes in turn: an error, or nothing for success. */
async function run(outcomes: (Error | undefined)[], isCancelled?: () => boolean) {
  const waits: number[] = [];
  const lines: string[] = [];
  const result = await sendHeartbeatWithRetry(
    async () => {
      const failure = outcomes.shift();
      if (failure) throw failure;
    },
    { sleep: async (ms) => void waits.push(ms), log: (line) => lines.push(line), isCancelled },
  );
  return { result, waits, lines };
}

const offline = new TypeError('Failed to fetch');
const refused = (status: number, code?: string) => new ApiError(status, 'Refused', code);

test('a lost sign of life is sent again, ever more patiently', async () => {
  expect(await run([offline, refused(503, 'BUSY'), refused(500), undefined])).toEqual({
    result: { ok: true, attempts: 4 },
    waits: [5_000, 15_000, 45_000],
    lines: [
      '[presence] heartbeat failed (attempt 1 of 4): network error',
      '[presence] heartbeat failed (attempt 2 of 4): HTTP 503 BUSY',
      '[presence] heartbeat failed (attempt 3 of 4): HTTP 500',
      '[presence] heartbeat recovered on attempt 4 of 4',
    ],
  });
  expect(heartbeatBackoffMs(0)).toBe(5_000);
});

test('it ends with a refusal, with the last try, and when nobody wants it any more', async () => {
  expect((await run([refused(403)])).result).toEqual({ ok: false, attempts: 1, permanent: true });
  const lost = await run([offline, offline, offline, offline, undefined]);
  expect(lost).toMatchObject({ result: { ok: false, attempts: 4 }, waits: { length: 3 } });
  expect(await run([undefined], () => true)).toEqual({ result: { ok: false, attempts: 0 }, waits: [], lines: [] });
});
