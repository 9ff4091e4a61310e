import type { Account } from './people';
import type { World } from './world';

export interface Request {
  method: string;
  url: string;
  headers: Record<string, string>;
  body?: string;
}

export interface Response {
  status: number;
  headers: Record<string, string>;
  body: string;
}

/** One request as its handler and a test see it. */
export interface Asked {
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  body: Record<string, unknown>;
  /** What a placeholder of the route matched. */
  param: (name: string) => string;
  /** Who asks, by the token sent. */
  account?: Account;
}

/** Gives the answer's data, or an `Envelope`; a `Refusal` is thrown or given. */
export type Handler = (asked: Asked, world: World) => unknown;

/** Routes such as 'GET /facilities/:id' with their handlers; the first that matches answers. */
export type Area = Record<string, Handler>;

export class Refusal {
  constructor(
    readonly status: number,
    readonly message: string,
    readonly code?: string,
    readonly data?: unknown,
  ) {}
}

/** An answer whose extras stand beside its data. */
export class Envelope {
  constructor(
    readonly fields: Record<string, unknown>,
    readonly headers: Record<string, string> = {},
  ) {}
}

/** Who asks; a request without a valid token is refused. */
export function signedIn({ account }: Asked): Account {
  if (!account) throw new Refusal(401, 'Token expired', 'TOKEN_EXPIRED');
  return account;
}
