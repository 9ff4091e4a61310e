/** How a session gets new tokens: once for all who need them, and never twice for one refresh token. */
import { hashOf } from '@/core/base/hash';
import { inOneTab } from '@/platform/tabs';

import { ApiError, isAmbiguousApiFailure, NO_ANSWER_MESSAGE } from './errors';
import { singleFlight } from './singleFlight';

export interface TokenPair {
  accessToken: string;
  refreshToken: string;
}

/** What the client knows of the session, which keeps the tokens. */
export interface SessionTokens {
  getAccessToken: () => string | null | undefined;
  getRefreshToken: () => string | null | undefined;
  /** The pair that another tab of the same person has renewed the session to. */
  getNewerTokens: () => Promise<TokenPair | undefined>;
  onTokensRefreshed: (tokens: TokenPair) => unknown;
  onAuthFailure: (reason: string) => void;
}

/** Gives a refresh token to the platform, under a key by which that knows it again. */
type Ask = (refreshToken: string, idempotencyKey: string) => Promise<{ tokens?: TokenPair } | undefined>;

const WAIT_MS = 15_000;

export class TokenRenewal {
  /** The last one, by which a late refusal of the old token is told from one of the new. */
  private last?: { from: string | null | undefined; to: string; isUntried: boolean };
  /** What follows a refresh token. It works once: whoever needs its pair, too, shares the answer. */
  private pending?: { of: string; key: string; answer?: Promise<TokenPair | string | undefined> };

  constructor(
    private readonly session: () => SessionTokens,
    private readonly ask: Ask,
  ) {}

  /**
   * Yields a new access token, or nothing when the session could not be renewed in time. A late answer still counts:
   * the former token is used up by then.
   */
  async inTime(): Promise<string | undefined> {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const timeUp = new Promise<undefined>((done) => (timer = setTimeout(() => done(undefined), WAIT_MS)));
    return Promise.race([this.once(), timeUp]).finally(() => clearTimeout(timer));
  }
  private once = singleFlight(() => inOneTab('quenmara.renewal', () => this.run()));

  /** Gives another access token to who has left, also where their session was just being renewed. */
  async runFor(refreshToken: string): Promise<string> {
    const answer = await this.askOnce(refreshToken);
    if (typeof answer === 'object') return answer.accessToken;
    throw new ApiError(answer ? 401 : 0, answer ?? NO_ANSWER_MESSAGE);
  }

  async run(): Promise<string | undefined> {
    const { getAccessToken, getRefreshToken, getNewerTokens, onTokensRefreshed, onAuthFailure } = this.session();
    const refreshToken = getRefreshToken();
    if (!refreshToken) {
      onAuthFailure('no-refresh-token');
      return undefined;
    }
    const from = getAccessToken();
    // Whoever signed out or in meanwhile has a session of their own: neither the pair nor the refusal concerns it.
    const isStill = () => getRefreshToken() === refreshToken;

    const newer = await getNewerTokens();
    const answer = newer ? undefined : await this.askOnce(refreshToken);
    // Without a lock between them, another tab may have been quicker by a moment.
    const tokens = newer ?? (typeof answer === 'string' ? await getNewerTokens() : answer);
    if (!isStill()) return undefined;
    if (tokens) {
      this.pending = undefined;
      this.last = { from, to: tokens.accessToken, isUntried: tokens !== answer };
      await onTokensRefreshed(tokens);
      return tokens.accessToken;
    }
    if (typeof answer === 'string') onAuthFailure(answer);
    return undefined;
  }

  /** Whether the session that held this token goes on, be it with a renewed one. */
  isStillThere(token: string | null | undefined): boolean {
    const current = this.session().getAccessToken();
    return current === token || (this.last?.from === token && this.last?.to === current);
  }

  /** Whether a token came from another tab, which may have left it to expire. */
  isUntried = (token: string | null | undefined) => this.last?.isUntried === true && this.last.to === token;

  /** Gives the new pair, the reason of a refusal, or nothing when the platform has said neither. */
  private async askOnce(refreshToken: string): Promise<TokenPair | string | undefined> {
    // A token that arrives twice would look stolen: one whose answer was lost goes out again under its former key.
    // The key follows from the tokens, so it is the former one after a restart, too.
    if (this.pending?.of !== refreshToken) {
      const { getAccessToken } = this.session();
      this.pending = { of: refreshToken, key: `refresh_${hashOf(`${refreshToken} ${getAccessToken()}`)}` };
    }
    const { pending } = this;
    const answer = await (pending.answer ??= this.pairOrReason(refreshToken, pending.key));
    if (!answer) pending.answer = undefined;
    return answer;
  }

  private async pairOrReason(refreshToken: string, key: string): Promise<TokenPair | string | undefined> {
    try {
      const answer = await this.ask(refreshToken, key);
      return answer?.tokens?.accessToken ? answer.tokens : 'refresh-no-tokens';
    } catch (failure) {
      if (isAmbiguousApiFailure(failure)) return undefined;
      return (failure instanceof ApiError && (failure.code || failure.message)) || 'refresh-failed';
    }
  }
}
