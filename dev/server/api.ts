import type { Account } from './people';
import type { World } from './world';

export interface Request {
  method: string;
  url: string;
  headers: Record<string, string>;
  body?: string;
  /** In a test, a form's fields come as they are. */
  form?: Record<string, unknown>;
}

export interface Response {
  status: number;
  headers: Record<string, string>;
  body: string | Buffer<ArrayBuffer>;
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

/** Gives the answer's data, an `Envelope` or a `StoredFile`; a `Refusal` is thrown or given. */
export type Handler = (asked: Asked, world: World) => unknown;

/** Routes such as 'GET /facilities/:id' with their handlers. */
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

/** An answer that is a file. */
export class StoredFile {
  constructor(
    readonly type: string,
    readonly content: Buffer<ArrayBuffer>,
  ) {}
}

/** How records write the stand-in's own address. An answer names in its place the one that was asked. */
export const OWN_ORIGIN = 'http://stand-in';

/** Who asks; a request without a valid token is refused. */
export function signedIn({ account }: Asked): Account {
  if (!account) throw new Refusal(401, 'Token expired', 'TOKEN_EXPIRED');
  return account;
}

/** The record that a request names; one that isn't there is a 404. */
export function found<Record>(record: Record | undefined, what: string): Record {
  if (!record) throw new Refusal(404, `${what} not found`, 'NOT_FOUND');
  return record;
}

/** The same for one of a list. */
export const foundIn = <Record>(records: readonly Record[], isIt: (record: Record) => boolean, what: string): Record =>
  found(records.find(isIt), what);
