/** Repeating a message that the server must not miss. */
import { fieldsOf } from '@/core/base/readers';

interface HeartbeatOptions {
  /** Further tries after the first. */
  retries?: number;
  baseDelayMs?: number;
  sleep?: (ms: number) => Promise<void>;
  log?: (line: string) => void;
  /** Asked before every try. */
  isCancelled?: () => boolean;
}

export interface HeartbeatResult {
  ok: boolean;
  attempts: number;
  /** The server refused for good. */
  permanent?: true;
}

/** How long to wait after a failed try: with the usual base 5, 15 and 45 seconds. */
export const heartbeatBackoffMs = (attempt: number, baseMs = 5_000): number => baseMs * 3 ** Math.max(0, attempt - 1);

/** Sends until it works, is refused for good or has failed too often. Never throws. */
export async function sendHeartbeatWithRetry(
  send: () => Promise<unknown>,
  options: HeartbeatOptions = {},
): Promise<HeartbeatResult> {
  const { retries = 3, baseDelayMs, sleep = wait, log = console.warn, isCancelled = () => false } = options;
  const limit = retries + 1;
  for (let attempt = 1; attempt <= limit; attempt += 1) {
    if (isCancelled()) return { ok: false, attempts: attempt - 1 };
    try {
      await send();
      if (attempt > 1) log(`[presence] heartbeat recovered on attempt ${attempt} of ${limit}`);
      return { ok: true, attempts: attempt };
    } catch (failure) {
      log(`[presence] heartbeat failed (attempt ${attempt} of ${limit}): ${reasonOf(failure)}`);
      const { status } = fieldsOf(failure);
      if (status === 401 || status === 403) return { ok: false, attempts: attempt, permanent: true };
    }
    if (attempt < limit) await sleep(heartbeatBackoffMs(attempt, baseDelayMs));
  }
  return { ok: false, attempts: limit };
}

const wait = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));

function reasonOf(failure: unknown): string {
  const { status, code } = fieldsOf(failure);
  if (typeof status !== 'number' || !status) return 'network error';
  return typeof code === 'string' ? `HTTP ${status} ${code}` : `HTTP ${status}`;
}
