/** One request and its answer, as they go over the wire: it knows no session, and tries nothing twice. */
import { ApiError, NO_ANSWER_MESSAGE } from './errors';
import { LIMITS } from './limits';
import { netStatus } from './netStatus';

export interface WireOptions {
  method?: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  body?: unknown;
  /** A multipart body, sent as it is. */
  form?: FormData;
  headers?: Record<string, string>;
  /** A key of the caller's own. Without one, the client gives each write a key, and an unchanged second try the former. */
  idempotencyKey?: string;
  /** A POST that only asks, such as a search: without an answer it is simply made again. */
  asks?: boolean;
  signal?: AbortSignal;
  /** In milliseconds, after which no answer is waited for, if the usual `LIMITS` don't fit. */
  limit?: number;
}

/** Yields an answer that has come whole. `own`: the headers that no caller may set. */
export async function exchange(url: string, options: WireOptions, own: Record<string, string>): Promise<Response> {
  const { method = 'GET', form, signal, idempotencyKey } = options;
  const json = form || method === 'GET' || options.body === undefined ? undefined : JSON.stringify(options.body);
  const headers = mergeHeaders(
    { Accept: 'application/json' },
    options.headers,
    json === undefined ? {} : { 'Content-Type': 'application/json' },
    idempotencyKey ? { 'Idempotency-Key': idempotencyKey } : {},
    own,
  );
  const { limit = limitOf(method, form ?? json) } = options;
  const end = new AbortController();
  const giveUp = () => end.abort();
  if (signal?.aborted) giveUp();
  signal?.addEventListener('abort', giveUp);
  const timer = setTimeout(giveUp, limit);
  try {
    const response = await fetch(url, { method, headers, body: form ?? json, signal: end.signal });
    const text = await response.text();
    // A hotspot or a gateway has answered with a page of its own: that is no word of the platform's, whatever its status.
    if (text.trimStart().startsWith('<')) throw new Error('A web page');
    if (response.status < 500) netStatus.report(true);
    return new Response(text || null, response);
  } catch {
    // A caller who has lost interest says nothing about the network.
    if (!signal?.aborted) netStatus.report(false);
    const code = end.signal.aborted ? 'TIMEOUT' : 'NETWORK_ERROR';
    throw new ApiError(0, isWrite(options) ? NO_ANSWER_MESSAGE : UNREAD[code], code);
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener('abort', giveUp);
  }
}

const UNREAD = {
  TIMEOUT: 'The request timed out. Please try again.',
  NETWORK_ERROR: 'Network request failed. Please check your connection and try again.',
};

export const isWrite = ({ method = 'GET', asks }: WireOptions) => method !== 'GET' && !asks;

/** A photo inside a body is a file, too. */
const FILE_LENGTH = 100_000;

const limitOf = (method: string, body?: FormData | string) => {
  if (method === 'GET') return LIMITS.read;
  return body && (typeof body !== 'string' || body.length > FILE_LENGTH) ? LIMITS.heavy : LIMITS.write;
};

/** Header names are the same in any case: a later one takes an earlier one's place. */
function mergeHeaders(...sets: (Record<string, string> | undefined)[]): Record<string, string> {
  const merged = new Map<string, [string, string]>();
  for (const [name, value] of sets.flatMap((set) => Object.entries(set ?? {})))
    merged.set(name.toLowerCase(), [name, value]);
  return Object.fromEntries(merged.values());
}

/** What an answer says; nothing where that isn't JSON. */
export async function readBody(answer: Response): Promise<unknown> {
  try {
    return JSON.parse(await answer.text());
  } catch {
    return undefined;
  }
}
