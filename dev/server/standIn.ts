/**
 * Stands in for the platform's server: answers the API from memory and keeps what is written to it. The same handlers
 * serve `npm start`, the journeys in a browser and the screen tests.
 */
import {
  Envelope,
  OWN_ORIGIN,
  Refusal,
  StoredFile,
  type Asked,
  type Handler,
  type Request,
  type Response,
} from './api';
import { askDebts } from './areas/agreement';
import { readBody, readForm } from './body';
import { route, ROUTES, type Route } from './routes';
import { World } from './world';

const CORS = {
  'access-control-allow-origin': '*',
  'access-control-allow-methods': 'GET, POST, PUT, PATCH, DELETE',
  'access-control-allow-headers':
    'Authorization, Content-Type, Idempotency-Key, X-Care-Station, X-Environment-Mode, X-Quenmara-Client, X-Rights-Session',
  'access-control-expose-headers': 'X-Effective-Environment, x-quenmara-sandbox',
  'access-control-max-age': '600',
};

/** A route whose requests arrive, but whose answers come late or never, or whose requests arrive twice. */
interface BadLine {
  route: Route;
  until?: Promise<void>;
  isLost?: boolean;
  isDoubled?: boolean;
}

export class StandIn {
  readonly world = new World();
  readonly received: Asked[] = [];
  /** What no test may end with: a request that no area knows, a handler that threw. */
  readonly faults: string[] = [];
  /** Set, and no request arrives: the network is down. */
  isAway = false;
  private readonly told: Route[] = [];
  private badLines: BadLine[] = [];
  /** What was answered to the writes that it has carried out, by path and idempotency key. */
  private readonly done = new Map<string, unknown>();

  /** From now on a route answers so: with data, a `Refusal`, an `Envelope`, or what a handler makes of the request. */
  answer(where: string, given: unknown): void {
    this.told.unshift(route(where, typeof given === 'function' ? (given as Handler) : () => given));
  }

  /** What this route is asked is carried out, but its answers are on their way until the given function lets them go. */
  hold(where: string): () => void {
    let letGo = () => {};
    const mend = this.spoil(where, { until: new Promise((done) => (letGo = done)) });
    return () => {
      mend();
      letGo();
    };
  }

  /** What this route is asked is carried out, but its answers are lost until the given function mends the line. */
  lose = (where: string): (() => void) => this.spoil(where, { isLost: true });

  /** A broken connection makes the device send each request to this route twice; the app gets the second answer. */
  double = (where: string): (() => void) => this.spoil(where, { isDoubled: true });

  private spoil(where: string, fault: Omit<BadLine, 'route'>): () => void {
    const line = { route: route(where, () => undefined), ...fault };
    this.badLines.unshift(line);
    return () => void (this.badLines = this.badLines.filter((one) => one !== line));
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
    const path = pathOf(new URL(request.url, OWN_ORIGIN));
    const line = this.badLines.find(({ route: { method, match } }) => method === request.method && match(path));
    if (line?.isDoubled) await this.carryOut(request);
    const answer = await this.carryOut(request);
    await line?.until;
    return this.isAway || line?.isLost ? undefined : write(answer, new URL(request.url, OWN_ORIGIN).origin);
  }

  private carryOut = (request: Request): Promise<unknown> =>
    this.handle(request).catch((thrown: unknown) =>
      thrown instanceof Refusal ? thrown : this.fault(request, thrown instanceof Error ? thrown.stack : thrown),
    );

  private async handle(request: Request): Promise<unknown> {
    const asked = this.read(request);
    this.received.push(asked);
    const found = [...this.told, ...ROUTES].find((one) => one.method === asked.method && one.match(asked.path));
    const params = found?.match(asked.path) ?? {};
    asked.param = (name) => params[name] ?? '';
    askDebts(asked);
    if (!found) return this.fault(request, 'no area answers it');

    const key = asked.headers['idempotency-key'];
    if (!key || this.told.includes(found)) return found.handler(asked, this.world);
    const attempt = `${asked.path} ${key}`;
    const answer = this.done.has(attempt) ? this.done.get(attempt) : await found.handler(asked, this.world);
    if (!(answer instanceof Refusal)) this.done.set(attempt, answer);
    return answer;
  }

  private fault({ method, url }: Request, what: unknown): Refusal {
    this.faults.push(`${method} ${url}: ${String(what)}`);
    return new Refusal(500, 'Internal server error');
  }

  /** Serves as the global `fetch` of a test. */
  fetch = async (url: string, { method = 'GET', headers = {}, body, signal }: RequestInit = {}) => {
    const names = Object.entries(headers as Record<string, string>);
    const response = this.respond({
      method,
      url,
      headers: Object.fromEntries(names.map(([name, value]) => [name.toLowerCase(), value])),
      body: typeof body === 'string' ? body : undefined,
      form: body instanceof FormData ? readForm(body) : undefined,
    });
    const answer = await (signal ? Promise.race([response, givenUp(signal)]) : response);
    if (!answer) throw new TypeError('Failed to fetch');
    return new globalThis.Response(answer.status === 204 ? null : answer.body, answer);
  };

  private read({ method, url, headers, body, form }: Request): Asked {
    const { pathname, searchParams } = new URL(url, OWN_ORIGIN);
    const token = headers.authorization?.replace('Bearer ', '');
    return {
      method,
      path: pathOf({ pathname }),
      query: Object.fromEntries(searchParams),
      headers,
      body: form ?? readBody(headers['content-type'], body),
      param: () => '',
      account: token ? this.world.accountOf(token) : undefined,
    };
  }
}

const pathOf = ({ pathname }: { pathname: string }) => pathname.replace(/^\/api\/v1/, '');

/** Nothing, once the caller waits no longer. */
const givenUp = (signal: AbortSignal) =>
  new Promise<undefined>((done) => {
    if (signal.aborted) done(undefined);
    signal.addEventListener('abort', () => done(undefined));
  });

function write(answer: unknown, origin: string): Response {
  const json = (status: number, body: object, headers = {}) => ({
    status,
    headers: { 'content-type': 'application/json', ...CORS, ...headers },
    body: JSON.stringify(body).replaceAll(OWN_ORIGIN, origin),
  });
  if (answer instanceof StoredFile) {
    return { status: 200, headers: { 'content-type': answer.type, ...CORS }, body: answer.content };
  }
  if (answer instanceof Refusal) {
    const { status, message, code, data } = answer;
    return json(status, { success: false, message, code, data });
  }
  if (answer instanceof Envelope) return json(200, { success: true, ...answer.fields }, answer.headers);
  return json(200, { success: true, data: answer ?? null });
}
