import { sanitizeMobileRedirect } from '@/core/rules/links';

/** The place to open after sign-in: one at a time, and only until the app ends. */
let target: string | null = null;

/** Takes a path inside the app that isn't part of signing in; anything else empties the slot. */
export function setPostAuthRedirect(path: unknown): void {
  target = sanitizeMobileRedirect(path, { disallowAuthRoutes: true });
}

export const getPostAuthRedirect = (): string | null => target;

export function consumePostAuthRedirect(): string | null {
  const path = target;
  target = null;
  return path;
}
