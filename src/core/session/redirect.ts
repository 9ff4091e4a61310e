import { sanitizeMobileRedirect } from '@/core/rules/links';

/** The place to open after sign-in: one at a time, and only until the app ends. */
let target: string | null = null;
/** The only one whom it is for, where that is known. */
let owner: string | undefined;

/** Takes a path inside the app that isn't part of signing in; anything else empties the slot. */
export function setPostAuthRedirect(path: unknown, userId?: string): void {
  owner = userId;
  target = sanitizeMobileRedirect(path, { disallowAuthRoutes: true });
}

export const getPostAuthRedirect = (): string | null => target;

/** For who has signed in: what was meant for somebody else is dropped. */
export function consumePostAuthRedirect(userId?: string): string | null {
  const path = owner === undefined || owner === userId ? target : null;
  target = null;
  return path;
}
