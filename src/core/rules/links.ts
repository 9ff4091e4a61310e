import { getWebOrigin } from '@/core/api/settings';

/** Control characters and every kind of white space: nowhere in a path. */
const PATH_FORBIDDEN = /[\u0000-\u0020\u007f-\u009f\s]/;
/** The same without the ordinary space: nowhere in a text that a link carries. */
const TEXT_FORBIDDEN = /[\u0000-\u001f\u007f-\u009f]|[^\S ]/;
/** An encoded percent, slash, backslash or dot: a second decoding would make a different path of it. */
const ENCODED_MARKER = /%(25|2f|5c|2e)/i;
const DOT_SEGMENT = /(^|\/)\.\.?(;[^/]*)?(\/|$)/;
const SCRIPT_LIKE = /^(javascript|data|vbscript|file|intent):/i;
const SIGN_IN_ROUTE = /^\/(auth|\(auth\))(\/|$)/i;

const MAX_LINK = 2048;
const MAX_TOKEN = 256;

/** Where paths of the app are parsed: no real link has this host, so a path that leaves it shows. */
const IN_APP_ORIGIN = 'https://in-app.invalid';

export interface SafeRelativePath {
  /** The text as it was given. */
  value: string;
  url: URL;
}

export interface SafeAppLink {
  path: string;
  searchParams: URLSearchParams;
  isRelative: boolean;
}

/** A text that can only be a place inside the app. */
export function parseSafeMobileRelativePath(text: unknown): SafeRelativePath | null {
  if (typeof text !== 'string' || text.length > MAX_LINK || !/^\/(?!\/)/.test(text)) return null;
  if (text.includes('\\') || PATH_FORBIDDEN.test(text) || !isPlainPath(beforeQuery(text))) return null;
  const url = parseUrl(text, IN_APP_ORIGIN);
  return url?.origin === IN_APP_ORIGIN && !hasUnsafeQueryParams(url.searchParams) ? { value: text, url } : null;
}

/** A relative path or a link of the platform's own, by one of the schemes or on one of the hosts. */
export function parseSafeQuenmaraLink(
  link: unknown,
  schemes: readonly string[],
  hosts: readonly string[] = webHosts(),
): SafeAppLink | null {
  const text = typeof link === 'string' ? link.trim() : '';
  if (text.startsWith('/')) {
    const { url } = parseSafeMobileRelativePath(text) ?? {};
    return url ? { path: withoutEndSlash(url.pathname), searchParams: url.searchParams, isRelative: true } : null;
  }
  if (!text || text.length > MAX_LINK || text.includes('\\') || PATH_FORBIDDEN.test(text)) return null;
  // Parsing resolves dot segments, so the text is judged as it was written too.
  if (!isPlainPath(beforeQuery(text).replace(/^[a-z][a-z\d+.-]*:\/\//i, ''))) return null;

  const url = parseUrl(text);
  if (!url || url.username || url.password || url.port) return null;
  const path = ownPath(url, schemes, hosts);
  return path !== null && isPlainPath(path) && !hasUnsafeQueryParams(url.searchParams)
    ? { path: withoutEndSlash(path), searchParams: url.searchParams, isRelative: false }
    : null;
}

/** The path within the app; `quenmara-pro://continue` has its first segment where a web link has its host. */
function ownPath(url: URL, schemes: readonly string[], hosts: readonly string[]): string | null {
  const isOneOf = (names: readonly string[], name: string) =>
    names.some((known) => known.toLowerCase() === name.toLowerCase());
  if (url.protocol === 'https:') return isOneOf(hosts, url.hostname) ? url.pathname : null;
  if (!isOneOf(schemes, url.protocol.slice(0, -1))) return null;
  return `/${url.hostname}${url.pathname}`.replace(/^\/\//, '/');
}

/** The platform's web site, with and without "www.". */
function webHosts(): string[] {
  const host = parseUrl(getWebOrigin())?.hostname.replace(/^www\./, '');
  return host ? [host, `www.${host}`] : [];
}

/** A path that every reader takes for the same place: nothing in it climbs or leaves, as written or decoded. */
function isPlainPath(path: string): boolean {
  const decoded = decode(path);
  if (decoded === null || ENCODED_MARKER.test(path)) return false;
  return [path, decoded].every(
    (text) => !/\\|\/\//.test(text) && !PATH_FORBIDDEN.test(text) && !DOT_SEGMENT.test(text),
  );
}

export const hasUnsafeQueryParams = (query: URLSearchParams): boolean =>
  [...query].some(
    ([name, value]) =>
      PATH_FORBIDDEN.test(name) ||
      TEXT_FORBIDDEN.test(value) ||
      [name, value].some((text) => SCRIPT_LIKE.test(text.trim())),
  );

const beforeQuery = (text: string): string => text.replace(/[?#].*$/, '');

const withoutEndSlash = (path: string): string => path.replace(/\/+$/, '') || '/';

function parseUrl(text: string, base?: string): URL | null {
  try {
    return new URL(text, base);
  } catch {
    return null;
  }
}

function decode(text: string): string | null {
  try {
    return decodeURIComponent(text);
  } catch {
    return null;
  }
}

export function sanitizeMobileRedirect(text: unknown, { disallowAuthRoutes = false } = {}): string | null {
  const safe = parseSafeMobileRelativePath(text);
  return safe && !(disallowAuthRoutes && SIGN_IN_ROUTE.test(safe.url.pathname)) ? safe.value : null;
}

/** Where to go next: a place in the app that isn't the way in, or a bare word that a later screen knows. */
export function sanitizeNextTarget(text: unknown): string | null {
  const target = typeof text === 'string' ? text.trim() : '';
  return target.startsWith('/')
    ? sanitizeMobileRedirect(target, { disallowAuthRoutes: true })
    : sanitizeUrlToken(target);
}

/** A token, code or plain word from a link. */
export function sanitizeUrlToken(text: unknown, max = MAX_TOKEN): string | null {
  const token = typeof text === 'string' ? text.trim() : '';
  const fits = token.length <= Math.min(max, MAX_TOKEN) && /^[\w.~-]+$/.test(token);
  return fits && token !== '.' && !token.includes('..') ? token : null;
}

/** Words from a link, such as a name or an address, fit to stand in a field. */
export function sanitizeUrlTextParam(text: unknown, max = 256): string | null {
  const words = typeof text === 'string' ? text.trim() : '';
  const fits = words !== '' && words.length <= max;
  return fits && !TEXT_FORBIDDEN.test(words) && !/[<>\\]/.test(words) && !SCRIPT_LIKE.test(words) ? words : null;
}

/** A prefix ending in "/" covers what lies below it, any other also the place itself. */
const isUnder = (url: URL, prefixes: readonly string[]): boolean => {
  const path = url.pathname.toLowerCase();
  return prefixes.some((prefix) => {
    const place = prefix.toLowerCase();
    return path === place || path.startsWith(place.endsWith('/') ? place : `${place}/`);
  });
};

export function sanitizeMobileInternalPath(
  text: unknown,
  fallback: string,
  allowedPrefixes: readonly string[] = [],
): string {
  const safe = parseSafeMobileRelativePath(text);
  return safe && (!allowedPrefixes.length || isUnder(safe.url, allowedPrefixes)) ? safe.value : fallback;
}

/** The appeal screen for a suspended account; of the server's link only the person's identifier is kept. */
export function resolveMobileAppealHref(text: unknown, fallback = '/(auth)/suspension-appeal'): string {
  const { url } = parseSafeMobileRelativePath(text) ?? {};
  if (!url || !isUnder(url, ['/support', '/(auth)/suspension-appeal', '/auth/suspension-appeal'])) return fallback;
  const identifier = url.searchParams.get('identifier');
  if (!identifier || identifier.length > 320 || PATH_FORBIDDEN.test(identifier)) return fallback;
  return `${fallback}${fallback.includes('?') ? '&' : '?'}identifier=${encodeURIComponent(identifier)}`;
}

/** The recovery screen, which also serves accounts that were never activated. */
export function resolveMobileRecoveryHref(text: unknown, fallback = '/(auth)/forgot-password'): string {
  const { url } = parseSafeMobileRelativePath(text) ?? {};
  return url && /^\/(auth|\(auth\))\/(forgot-password|activate)$/i.test(url.pathname)
    ? `/(auth)/forgot-password${url.search}`
    : fallback;
}

/** Whether a web address from the server may be opened outside the app. */
export function isSafeExternalHttpUrl(text: unknown): boolean {
  const address = typeof text === 'string' ? text.trim() : '';
  if (!address || address.length > MAX_LINK || /[\u0000-\u001f\u007f\s\\]/.test(address)) return false;
  const url = parseUrl(address);
  return url !== null && /^https?:$/.test(url.protocol) && url.hostname !== '';
}
