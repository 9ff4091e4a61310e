import type { Loose } from '@/core/base/readers';
import { sanitizeNextTarget, sanitizeUrlTextParam, sanitizeUrlToken } from '@/core/rules/links';

/** A token or plain word, a place to go on to, or a free text of at most so many characters. */
type Filter = 'token' | 'next' | number;

/**
 * What a link says, each parameter through its filter; one that fails it, or is given more than once, is absent.
 *
 *     const { token, email } = readParams(useRouteParams(), { token: 'token', email: 160 });
 */
export const readParams = <Name extends string>(
  params: Loose,
  filters: Record<Name, Filter>,
): Partial<Record<Name, string>> =>
  Object.fromEntries(
    Object.entries<Filter>(filters)
      .map(([name, filter]) => [name, clean(params[name], filter)])
      .filter(([, value]) => value !== null),
  );

function clean(value: unknown, filter: Filter): string | null {
  if (typeof filter === 'number') return sanitizeUrlTextParam(value, filter);
  return filter === 'next' ? sanitizeNextTarget(value) : sanitizeUrlToken(value);
}
