import { ApiError, GENERIC_ERROR_MESSAGE } from '@/core/api/errors';

import { classifyAccessError } from './accessErrors';

it.each([
  [new ApiError(403, 'Verify first', 'CREDENTIAL_REQUIRED'), 'credential', 'Credentials required', 'Verify first'],
  [{ status: 403 }, 'permission', 'Not available for your account', expect.stringContaining('Ask an administrator')],
  [
    new ApiError(403, GENERIC_ERROR_MESSAGE, 'QUEUE_SCOPE_DENIED'),
    'scope',
    'Outside your facility',
    expect.stringContaining('another facility'),
  ],
  [new ApiError(423, 'Locked'), 'permission', 'Not available for your account', 'Locked'],
  [new ApiError(401, 'Expired', 'TOKEN_EXPIRED'), 'auth', 'Session expired', 'Expired'],
  [new ApiError(401, 'Locked', 'ACCOUNT_LOCKED'), 'auth', 'Account temporarily locked', 'Locked'],
  [new ApiError(503, 'Off', 'INDEPENDENT_PRACTICE_DISABLED'), 'unavailable', 'Not available yet', 'Off'],
])('%s is a refusal of kind %s: %s', (failure, kind, title, message) => {
  expect(classifyAccessError(failure)).toMatchObject({ kind, title, message });
});

it.each([
  ...[0, 400, 404, 409, 429, 500, 503].map((status) => new ApiError(status, 'No', 'SOME_CODE')),
  new ApiError(401, 'Could not renew just now', undefined, undefined, true),
  { status: '403' },
  new Error('Oops'),
  undefined,
])('%o passes', (failure) => {
  expect(classifyAccessError(failure)).toBeNull();
});

it("leads to the appeal and recovery screens, by the server's own links when they are safe", () => {
  const hrefOf = (code: string, data?: unknown) => classifyAccessError(new ApiError(403, '', code, data))?.actionHref;
  expect(hrefOf('ACCOUNT_SUSPENDED')).toBe('/(auth)/suspension-appeal');
  expect(hrefOf('ACCOUNT_BANNED', { error: { details: { supportPath: '/support?identifier=ada' } } })).toBe(
    '/(auth)/suspension-appeal?identifier=ada',
  );
  expect(hrefOf('ACCOUNT_LOCKED', { recoveryPath: '//evil.example' })).toBe('/(auth)/forgot-password');
});
