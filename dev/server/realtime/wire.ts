/** As much of what the real client speaks as a call needs. */
import type { Tree } from './Tree';

interface Frame {
  t: 'c' | 'd';
  d: { t?: string; r?: number; a?: string; b?: { p?: string; d?: unknown } };
}

/** One client's socket: hand it what arrives, and close it when the socket is gone. */
export function connect(tree: Tree, host: string, write: (text: string) => void) {
  const send = (t: Frame['t'], d: object) => write(JSON.stringify({ t, d }));
  const watched = new Map<string, () => void>();
  let isSignedIn = false;
  let pieces: string[] = [];
  let awaited = 0;

  function carryOut(action = '', path = '', data: unknown): boolean {
    if (['auth', 'gauth', 'unauth'].includes(action)) isSignedIn = action !== 'unauth';
    if (!isSignedIn && ['p', 'q'].includes(action)) return false;
    if (action === 'p') tree.set(path, data);
    if (action === 'q' || action === 'n') watched.get(path)?.();
    if (action === 'q') {
      const stop = tree.watch(path, (value) => send('d', { a: 'd', b: { p: path, d: value } }));
      watched.set(path, stop);
    }
    return true;
  }

  function receive(text: string): void {
    // A bare number announces a message in so many pieces; "0" only keeps the line open.
    if (!awaited && /^\d+$/.test(text)) return void (awaited = Number(text));
    if (pieces.push(text) < awaited) return;
    const { t, d }: Frame = JSON.parse(pieces.join(''));
    [pieces, awaited] = [[], 0];
    if (t === 'c') return d.t === 'p' ? send('c', { t: 'o', d: {} }) : undefined;
    send('d', { r: d.r, b: { s: carryOut(d.a, d.b?.p, d.b?.d) ? 'ok' : 'permission_denied', d: {} } });
  }

  send('c', { t: 'h', d: { ts: Date.now(), v: '5', h: host, s: 'session' } });
  return { receive, close: () => watched.forEach((stop) => stop()) };
}

/** The answer to both of the client's sign-in requests, and to a browser that asks whether it may send them. */
export function signInAnswer() {
  const iat = Math.floor(Date.now() / 1000);
  const parts = [{ alg: 'none' }, { sub: 'caller', iat, exp: iat + 3600 }];
  const idToken = `${parts.map((part) => Buffer.from(JSON.stringify(part)).toString('base64url')).join('.')}.`;
  return {
    headers: {
      'content-type': 'application/json',
      'access-control-allow-origin': '*',
      'access-control-allow-headers': '*',
    },
    body: JSON.stringify({ idToken, refreshToken: 'refresh', expiresIn: '3600', users: [{ localId: 'caller' }] }),
  };
}
