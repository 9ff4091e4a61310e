/**
 * Stands in for the platform's server: answers the API from memory and keeps what is written to it. The same handlers
 * serve `npm start`, the journeys in a browser and the screen tests.
 */
import { accountsArea } from './areas/accounts';
import { directoryArea } from './areas/directory';
import { agreementArea, askDebts } from './areas/agreement';
import { entryArea } from './areas/entry';
import { homeArea } from './areas/home';
import { recoveryArea } from './areas/recovery';
import { secondFactorArea } from './areas/secondFactor';
import { staffArea } from './areas/staff';
import { securityArea } from './areas/security';
import { Envelope, Refusal, type Area, type Asked, type Handler, type Request, type Response } from './api';
import { World } from './world';

const AREAS: Area[] = [
  accountsArea,
  directoryArea,
  agreementArea,
  homeArea,
  entryArea,
  recoveryArea,
  secondFactorArea,
  securityArea,
  staffArea,
];

const CORS = {
  'access-control-allow-origin': '*',
  'access-control-allow-methods': 'GET, POST, PUT, PATCH, DELETE',
  'access-control-allow-headers':
    'Authorization, Content-Type, Idempotency-Key, X-Care-Station, X-Environment-Mode, X-Quenmara-Client, X-Rights-Session',
  'access-control-expose-headers': 'X-Effective-Environment, x-quenmara-sandbox',
  'access-control-max-age': '600',
};

export class StandIn {
  readonly world = new World();
  readonly received: Asked[] = [];
  /** Set, and no request arrives: the network is down. */
  isAway = false;
  private readonly told: Route[] = [];
  private readonly routes = AREAS.flatMap((area) =>
    Object.entries(area).map(([where, handler]) => route(where, handler)),
  );

  /** From now on a route answers so: with data, a `Refusal`, an `Envelope`, or what a handler makes of the request. */
  answer(where: string, given: unknown): void {
    this.told.unshift(route(where, typeof given === 'function' ? (given as Handler) : () => given));
  }

  /** The requests a route has received, oldest first. */
  requests(where: string): Asked[] {
    const { method, match } = route(where, () => undefined);
    return this.received.filter((asked) => asked.method === method && match(asked.path));
  }

  /** Answers a request, or gives nothing when the network is down. */
  async respond(request: Request): Promise<Response | undefined> {
    if (request.method === 'OPTIONS') return { status: 204, headers: CORS, body: '' };
    if (this.isAway) return undefined;
    const asked = this.read(request);
    this.received.push(asked);
    const found = [...this.told, ...this.routes].find((one) => one.method === asked.method && one.match(asked.path));
    const params = found?.match(asked.path) ?? {};
    asked.param = (name) => params[name] ?? '';
    let answer: unknown;
    try {
      askDebts(asked);
      // Whatever no area knows yet is an empty list, or a write that worked.
      answer = found ? await found.handler(asked, this.world) : asked.method === 'GET' ? [] : {};
    } catch (thrown) {
      if (!(thrown instanceof Refusal)) throw thrown;
      answer = thrown;
    }
    return this.isAway ? undefined : write(answer);
  }

  /** Serves as the global `fetch` of a test. */
  fetch = async (url: string, { method = 'GET', headers = {}, body, signal }: RequestInit = {}) => {
    const names = Object.entries(headers as Record<string, string>);
    const answer = await this.respond({
      method,
      url,
      headers: Object.fromEntries(names.map(([name, value]) => [name.toLowerCase(), value])),
      body: typeof body === 'string' ? body : undefined,
    });
    if (!answer || signal?.aborted) throw new TypeError('Failed to fetch');
    return new globalThis.Response(answer.status === 204 ? null : answer.body, answer);
  };

  private read({ method, url, headers, body }: Request): Asked {
    const { pathname, searchParams } = new URL(url, 'http://stand-in');
    const token = headers.authorization?.replace('Bearer ', '');
    return {
      method,
      path: pathname.replace(/^\/api\/v1/, ''),
      query: Object.fromEntries(searchParams),
      headers,
      body: headers['content-type']?.startsWith('application/json') && body ? JSON.parse(body) : {},
      param: () => '',
      account: token ? this.world.accountOf(token) : undefined,
    };
  }
}

interface Route {
  method: string;
  match: (path: string) => Record<string, string> | undefined;
  handler: Handler;
}

function route(where: string, handler: Handler): Route {
  const [method = '', path = ''] = where.split(' ');
  const pattern = new RegExp(`^${path.replace(/:(\w+)/g, '(?<$1>[^/]+)').replace('*', '.*')}$`);
  const match = (asked: string) => {
    const found = pattern.exec(asked);
    if (!found) return undefined;
    return Object.fromEntries(
      Object.entries(found.groups ?? {}).map(([name, value]) => [name, decodeURIComponent(value)]),
    );
  };
  return { method, match, handler };
}

function write(answer: unknown): Response {
  const json = (status: number, body: object, headers = {}) => ({
    status,
    headers: { 'content-type': 'application/json', ...CORS, ...headers },
    body: JSON.stringify(body),
  });
  if (answer instanceof Refusal) {
    const { status, message, code, data } = answer;
    return json(status, { success: false, message, code, data });
  }
  if (answer instanceof Envelope) return json(200, { success: true, ...answer.fields }, answer.headers);
  return json(200, { success: true, data: answer ?? null });
}
