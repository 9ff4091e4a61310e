import { fieldsOf } from '@/core/base/readers';

import { ApiError, extractError, GENERIC_ERROR_MESSAGE, isRefusal, NO_ANSWER_MESSAGE } from './errors';
import { AccessGates } from './gates';
import { newIdempotencyKey } from './idempotency';
import { LIMITS } from './limits';
import { type SessionTokens, type TokenPair, TokenRenewal } from './renewal';
import { getApiUrl } from './settings';
import { exchange, isWrite, readBody, type WireOptions } from './transport';
import { UnansweredWrites } from './unanswered';

export type Query = Record<string, unknown>;
export type EnvironmentMode = 'live' | 'sandbox';

export interface ApiRequestOptions extends WireOptions {
  query?: Query;
  /** False: without the session's token, and a 401 is not answered by a refresh. */
  auth?: boolean;
  /** A token of the caller's own: never refreshed, never held by a gate. */
  bearerToken?: string;
  noRefresh?: boolean;
  /** False: behind a closed gate the call fails, where others are never answered. For work without a screen. */
  hold?: boolean;
  /** The fields of the body that the app fills in by itself, such as a time: another value makes it no other write. */
  own?: readonly string[];
  /** What the write's key begins with. */
  keyName?: string;
  /** For a server that looks for the client's key in the body, as `idempotencyKey`. */
  keyInBody?: boolean;
  /**
   * It sets how something is to be, which a colleague may change back: each press is a new write, and no former answer
   * stands for it. True of all but a POST, unless said otherwise: false for a PATCH that adds something, as a payment.
   */
  isHarmless?: boolean;
  /** What is wrong with an answer that is about something else: it leaves the outcome open. */
  faultOf?: (answer: unknown) => string | false;
  careStation?: boolean;
  /** For what belongs to one environment, wherever the session works by then. */
  environment?: EnvironmentMode;
}

export interface ApiEnvelope<Data = unknown> {
  success?: boolean;
  data?: Data;
  message?: string;
  code?: string;
  error?: { code?: string; message?: string } | string;
  [extra: string]: unknown;
}

export interface ApiClientHooks extends SessionTokens {
  getIsSandbox: () => boolean;
  getEnvironmentMode: () => EnvironmentMode | null | undefined;
  onEnvironmentChange: (mode: EnvironmentMode) => void;
  /** Whom, where and in which environment: what was sent for one scope is no second try in another. */
  getScope: () => string | undefined;
}

const noSession: ApiClientHooks = {
  getAccessToken: () => undefined,
  getRefreshToken: () => undefined,
  getNewerTokens: async () => undefined,
  onTokensRefreshed: () => {},
  onAuthFailure: () => {},
  getIsSandbox: () => false,
  getEnvironmentMode: () => undefined,
  onEnvironmentChange: () => {},
  getScope: () => undefined,
};

type Answer = Response & {
  /** It says nothing about the session: the token could not be renewed just now, or belongs to a former one. */
  passing?: boolean;
};

/** What a refusal says then is no word on the session. */
const inPassing = (answer: Answer): Answer => Object.assign(answer, { passing: true });

/**
 * The way to the platform. A request takes the session's token and environment along, a write goes out under a key of its
 * own, and a failure comes back in words for a person.
 */
export class ApiClient extends AccessGates {
  private readonly baseUrl: string;
  private hooks: ApiClientHooks;
  private readonly unanswered = new UnansweredWrites();
  private readonly renewal = new TokenRenewal(
    () => this.hooks,
    (refreshToken, key) => this.exchangeToken(refreshToken, key),
  );

  constructor(baseUrl = getApiUrl(), hooks: Partial<ApiClientHooks> = {}) {
    super();
    this.baseUrl = baseUrl.replace(/\/$/, '');
    this.hooks = { ...noSession, ...hooks };
  }

  configure(hooks: Partial<ApiClientHooks>): void {
    this.hooks = { ...this.hooks, ...hooks };
  }

  get<Data = unknown>(path: string, query?: Query, options?: ApiRequestOptions): Promise<Data> {
    return this.request<Data>(path, { ...options, method: 'GET', query });
  }
  post<Data = unknown>(path: string, body?: unknown, options?: ApiRequestOptions): Promise<Data> {
    return this.request<Data>(path, { ...options, method: 'POST', body });
  }
  put<Data = unknown>(path: string, body?: unknown, options?: ApiRequestOptions): Promise<Data> {
    return this.request<Data>(path, { ...options, method: 'PUT', body });
  }
  patch<Data = unknown>(path: string, body?: unknown, options?: ApiRequestOptions): Promise<Data> {
    return this.request<Data>(path, { ...options, method: 'PATCH', body });
  }
  del<Data = unknown>(path: string, body?: unknown, options?: ApiRequestOptions): Promise<Data> {
    return this.request<Data>(path, { ...options, method: 'DELETE', body });
  }

  async request<Data = unknown>(path: string, options?: ApiRequestOptions): Promise<Data> {
    const envelope = await this.requestFull<Data>(path, options);
    // The server's word is taken here: who reads the answer closely passes it through a reader.
    return envelope.data as Data;
  }

  async requestFull<Data = unknown>(path: string, options: ApiRequestOptions = {}): Promise<ApiEnvelope<Data>> {
    if (!options.bearerToken && this.isHeld(path)) {
      if (options.hold === false) throw new ApiError(403, 'Finish the step that is open first.', 'GATE_CLOSED');
      return held();
    }
    const send = async (sent: ApiRequestOptions) => this.parse<Data>(await this.raw(path, sent), path, sent);
    return (options.method ?? 'GET') !== 'GET' && this.isOurs(path)
      ? this.writeOnce(path, options, send)
      : send(options);
  }

  /**
   * A device's network layer may repeat a request by itself, and a person repeats one that got no answer: under one key
   * the server carries it out once.
   */
  private async writeOnce<Data>(
    path: string,
    options: ApiRequestOptions,
    send: (options: ApiRequestOptions) => Promise<ApiEnvelope<Data>>,
  ): Promise<ApiEnvelope<Data>> {
    const { method = '', query, form, asks, isHarmless = method !== 'POST', faultOf, body, bearerToken = '' } = options;
    const given = options.idempotencyKey || fieldsOf(body).idempotencyKey;
    if (given) return send({ ...options, idempotencyKey: String(given) });
    // For another person, facility or environment it is another write.
    const where = `${this.hooks.getScope()} ${bearerToken} ${this.buildUrl(path, query).replace(this.baseUrl, '')}`;
    // Whether two files are the same can't be told.
    if (form || asks || isHarmless) {
      const answer = await send({ ...options, idempotencyKey: newIdempotencyKey(options.keyName ?? 'write') });
      if (isHarmless) this.unanswered.moveOn(where);
      return answer;
    }

    const attempt = this.unanswered.begin(method, where, body, options);
    try {
      const sent = options.keyInBody ? { ...fieldsOf(attempt.body), idempotencyKey: attempt.key } : attempt.body;
      const answer = await send({ ...options, body: sent, idempotencyKey: attempt.key });
      const fault = faultOf?.(answer.data);
      if (fault) throw new ApiError(0, fault, 'UNCONFIRMED');
      this.unanswered.settle(attempt);
      return answer;
    } catch (failure) {
      if (isRefusal(failure)) this.unanswered.settle(attempt);
      else if (failure instanceof ApiError) {
        attempt.letGo();
        failure.attempt = attempt;
      }
      throw failure;
    }
  }

  buildUrl(path: string, query: Query = {}): string {
    const url = path.startsWith('http') ? path : `${this.baseUrl}${path.startsWith('/') ? '' : '/'}${path}`;
    const given = Object.entries(query).filter(([, value]) => value !== null && value !== undefined);
    const text = new URLSearchParams(given.map(([name, value]) => [name, String(value)])).toString();
    return text ? `${url}${url.includes('?') ? '&' : '?'}${text}` : url;
  }

  refreshTokens = () => this.renewal.inTime();
  executeRefresh = () => this.renewal.run();
  /** Gives another access token to who has left. */
  renewFor = (refreshToken: string) => this.renewal.runFor(refreshToken);

  private async exchangeToken(refreshToken: string, idempotencyKey: string) {
    const path = '/auth/refresh';
    const options = { method: 'POST', body: { refreshToken }, auth: false, noRefresh: true, asks: true } as const;
    const answer = await this.raw(path, { ...options, limit: LIMITS.read, idempotencyKey });
    return (await this.parse<{ tokens?: TokenPair }>(answer, path, {})).data;
  }

  /** Tokens, keys and environment are the platform's business: no other host is told them. */
  private isOurs = (path: string) => !path.startsWith('http') || sameOrigin(path, this.baseUrl);

  async raw(path: string, options: ApiRequestOptions, isReplay = false): Promise<Answer> {
    const url = this.buildUrl(path, options.query);
    const isOurs = this.isOurs(path);
    const usesSession = isOurs && options.auth !== false && !options.bearerToken;
    const asker = this.hooks.getAccessToken();
    const scope = this.hooks.getScope();
    const token = options.bearerToken || (usesSession && asker);
    const modeNow = () => options.environment ?? this.mode();
    const mode = modeNow();
    const answer = await exchange(url, options, {
      ...(isOurs && options.careStation && { 'X-Care-Station': '1' }),
      ...(isOurs && mode && { 'X-Environment-Mode': mode }),
      ...(token && { Authorization: `Bearer ${token}` }),
    });
    const isStillThere = this.renewal.isStillThere(asker);
    // Only what is asked for this session, in the environment it is still in, tells where it works.
    const isAboutSession = isOurs && isStillThere && (!options.bearerToken || options.careStation);
    if (isAboutSession && this.mode() === mode) this.readEnvironment(answer.headers);

    if (usesSession && !isStillThere) return inPassing(answer);
    // What another tab has left may have expired, too.
    const isFresh = isReplay && !this.renewal.isUntried(asker);
    const mayRenew = usesSession && !options.noRefresh && !isFresh && !path.includes('/auth/logout');
    if (answer.status !== 401 || !mayRenew) return answer;

    // What was meant for the one facility or environment is not repeated in the other.
    const isSamePlace = () => modeNow() === mode && this.hooks.getScope() === scope;
    const replay = () => (isSamePlace() ? this.raw(path, options, true) : inPassing(answer));
    const { code } = extractError(await readBody(answer.clone()));
    // Nothing is waited for between this look and the renewal, or a session that was just renewed would be so again.
    if (this.hooks.getAccessToken() !== asker) return replay();
    if (code === 'STAFF_ROLE_INACTIVE' || code === 'PRACTITIONER_INACTIVE') {
      this.hooks.onAuthFailure(code);
      return answer;
    }
    if (await this.refreshTokens()) return replay();
    return this.hooks.getAccessToken() ? inPassing(answer) : answer;
  }

  private mode(): EnvironmentMode | undefined {
    return this.hooks.getEnvironmentMode() ?? (this.hooks.getIsSandbox() ? 'sandbox' : undefined);
  }

  private readEnvironment(headers: Headers): void {
    const effective = headers.get('X-Effective-Environment');
    const sandbox = headers.get('x-quenmara-sandbox');
    if (effective === 'sandbox' || effective === 'live') this.hooks.onEnvironmentChange(effective);
    else if (sandbox === '1' || sandbox === 'true') this.hooks.onEnvironmentChange('sandbox');
    else if (sandbox === '0' || sandbox === 'false') this.hooks.onEnvironmentChange('live');
  }

  async parse<Data>(answer: Answer, path: string, options: ApiRequestOptions): Promise<ApiEnvelope<Data>> {
    const { status } = answer;
    const body = (await readBody(answer)) as ApiEnvelope<Data> | undefined;
    if (status >= 200 && status < 300 && body?.success !== false) return body || { success: true };

    const isLost = isWrite(options) && (status >= 500 || status === 408);
    const { message, code } = extractError(body, isLost ? NO_ANSWER_MESSAGE : undefined);
    const isOwn = !options.bearerToken && !answer.passing;
    if (isOwn && status === 403 && this.closeGate(path, code, message) && options.hold !== false) return held();
    const expired = answer.passing ? GENERIC_ERROR_MESSAGE : 'Session expired. Please sign in again.';
    const text = isExpiry(status, path, options, message, code) ? expired : message;
    throw new ApiError(status, text, code, body?.data ?? body, answer.passing);
  }
}

/** A call behind a closed gate: its caller hears neither of success nor of failure. */
const held = () => new Promise<never>(() => {});

const EXPIRED_MESSAGES = ['Invalid token', 'Token expired'];
const EXPIRED_CODES = ['INVALID_TOKEN', 'TOKEN_EXPIRED', 'SESSION_REVOKED'];

function isExpiry(status: number, path: string, options: ApiRequestOptions, message: string, code = ''): boolean {
  if (status !== 401 || options.auth === false || options.bearerToken || options.careStation) return false;
  if (path.includes('/auth/') || path.includes('/mfa/')) return false;
  return EXPIRED_MESSAGES.includes(message) || EXPIRED_CODES.includes(code);
}

function sameOrigin(one: string, other: string): boolean {
  const origin = (url: string) => /^https?:\/\/[^/?#]+/i.exec(url)?.[0].toLowerCase();
  return origin(one) !== undefined && origin(one) === origin(other);
}

export const apiClient = new ApiClient();
