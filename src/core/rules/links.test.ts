import { consumePostAuthRedirect, getPostAuthRedirect, setPostAuthRedirect } from '@/core/session/redirect';
import { resolveIncomingAppRoute, type AppKind } from './incomingRoute';
import {
  isSafeExternalHttpUrl,
  parseSafeQuenmaraLink,
  resolveMobileAppealHref,
  resolveMobileRecoveryHref,
  sanitizeMobileInternalPath,
  sanitizeMobileRedirect,
  sanitizeNextTarget,
  sanitizeUrlTextParam,
  sanitizeUrlToken,
} from './links';

test.each([
  '/notification-settings',
  '/(tabs)/queue?tab=a%2Fb&q=two+words',
  '/.well-known/x',
  '/a;b/c#part',
  '/caf%C3%A9',
])('%s is a place in the app', (path) => expect(sanitizeMobileRedirect(path)).toBe(path));

test.each([
  ...['', 'queue', 'https://evil.test', 'javascript:alert(1)', null, 7],
  ...['//evil.test/x', '/\\evil.test', '/a\\b', '/a//b', '/a b', '/a\tb', '/a\u2003b', '/a%20b', '/a%09b'],
  ...[
    '/%2e%2e/admin/users',
    '/a%2Fb',
    '/a%5cb',
    '/a%252Fb',
    '/a%',
    '/x/../admin/users',
    '/x/..',
    '/./x',
    '/x/..;v=1/y',
  ],
  ...['/x?u=javascript:alert(1)', '/x?u=%20JavaScript%3Aalert(1)', '/x?a+b=1', '/x?u=%0a', `/${'x'.repeat(2048)}`],
])('%s is not', (path) => expect(sanitizeMobileRedirect(path)).toBeNull());

test('the place to open after sign-in is given out once, and is never the way in', () => {
  setPostAuthRedirect('/queue');
  expect(getPostAuthRedirect()).toBe('/queue');
  expect([consumePostAuthRedirect(), consumePostAuthRedirect()]).toEqual(['/queue', null]);
  setPostAuthRedirect('/queue');
  setPostAuthRedirect('/(auth)/register');
  expect(consumePostAuthRedirect()).toBeNull();
});

test('next targets, tokens and words of a link', () => {
  expect(['/(tabs)/queue', ' queue ', '/(auth)/login', '/AUTH', 'a..b', 'a b'].map(sanitizeNextTarget)).toEqual([
    ...['/(tabs)/queue', 'queue', null, null, null, null],
  ]);
  expect([256, 257].map((length) => sanitizeUrlToken('a'.repeat(length), 500))).toEqual(['a'.repeat(256), null]);
  expect([sanitizeUrlToken('.'), sanitizeUrlToken('a'.repeat(121), 120)]).toEqual([null, null]);
  expect(['Ada Obi ', '<b>', 'data:x', 'a\u00a0b', 'a\nb'].map((words) => sanitizeUrlTextParam(words))).toEqual([
    ...['Ada Obi', null, null, null, null],
  ]);
});

test.each<[AppKind, string, string]>([
  ['pro', 'quenmara-pro://invite/AbC', '/continue?invite=AbC'],
  ['pro', 'Quenmara-Pro://pro/invite/AbC?source=sms', '/continue?invite=AbC&source=sms'],
  ['pro', 'quenmara-pro://invite/a/b', '/landing'],
  ['pro', 'https://quenmara.example/invite/AbC', '/landing'],
  ['pro', '/invite/AbC', '/landing'],
  ['pro', 'quenmara-pro:///continue/?token=t1', '/continue?token=t1'],
  ['pro', 'https://www.quenmara.example/continue?token=t1&activateToken=t2', '/continue?token=t2'],
  [
    'pro',
    '/auth/facility-setup?next=/queue&ref=f1&name=Ada+Obi',
    '/continue?facilityId=f1&name=Ada+Obi&source=facility_approval&next=%2Fqueue',
  ],
  ['pro', '/practice/join?token=t1', '/join?token=t1&enrollmentToken=t1&type=private_practice'],
  ['pro', '/join?enrollmentToken=a%20b&leadToken=l1', '/join?enrollmentToken=l1'],
  ['pro', '/practice/verify-email?token=t1', '/continue?verifyEmailToken=t1'],
  ['pro', '/register?type=clinic', '/(auth)/register?facilityType=clinic&type=clinic'],
  ['pro', '/activate?token=t1&activateToken=t2&next=/auth/login', '/(auth)/activate?token=t2'],
  ['pro', `/activate?mode=sms&phone=${'1'.repeat(41)}`, '/(auth)/forgot-password?mode=sms'],
  ['pro', '/unknown', '/landing'],
  ['pro', ' QUENMARA-PRO:/// ', 'QUENMARA-PRO:///'],
  ['pro', '', '/'],
  ['pro', 'http://quenmara.example/continue', '/landing'],
  ['pro', 'https://quenmara.example:8443/continue', '/landing'],
  ['pro', 'https://me@quenmara.example/continue', '/landing'],
  ['pro', 'https://quenmara.example.evil.test/continue', '/landing'],
  ['pro', 'quenmara-pro://x/../continue', '/landing'],
  ['pro', 'quenmara-counter://continue', '/landing'],
  ['counter', 'quenmara-counter://invite/AbC', '/continue?invite=AbC'],
  ['counter', '/activate?token=t1&next=/queue', '/(auth)/activate?token=t1'],
  ['patient', '/p/AbC', '/practice-invite/AbC'],
  ['patient', `/p/${'a'.repeat(121)}`, '/'],
  ['patient', '/invite/AbC?ref=f1', '/join?invite=AbC&facility=f1'],
  ['patient', '/register?redirect=/auth/login&code=c1', '/join?code=c1'],
])('%s opens %s at %s', (app, link, route) => expect(resolveIncomingAppRoute(link, app)).toBe(route));

test('a link that is no text opens the start of its app', () => {
  expect(resolveIncomingAppRoute(undefined, 'counter')).toBe('/(auth)/login');
});

test('a link of one of the given schemes or hosts', () => {
  const read = (link: string) => parseSafeQuenmaraLink(link, ['Shop'], ['Shop.test']);
  expect(read('shop://a/b/')).toMatchObject({ path: '/a/b', isRelative: false });
  expect(read('https://SHOP.test')).toMatchObject({ path: '/' });
  expect(read('/a/?b=1')).toMatchObject({ path: '/a', isRelative: true });
  expect(read('https://quenmara.example/a')).toBeNull();
});

test('links of refused accounts open the appeal and recovery screens only', () => {
  const long = 'a'.repeat(320);
  expect(resolveMobileAppealHref(`/support?identifier=${long}&x=1`)).toBe(
    `/(auth)/suspension-appeal?identifier=${long}`,
  );
  expect(resolveMobileAppealHref('/support/a?identifier=a%40b.c', '/appeal?x=1')).toBe(
    '/appeal?x=1&identifier=a%40b.c',
  );
  expect(resolveMobileAppealHref(`/support?identifier=${long}a`)).toBe('/(auth)/suspension-appeal');
  expect(resolveMobileAppealHref('/supporters?identifier=a')).toBe('/(auth)/suspension-appeal');
  expect(resolveMobileRecoveryHref('/auth/activate?token=t1')).toBe('/(auth)/forgot-password?token=t1');
  expect(resolveMobileRecoveryHref('/auth/other?token=t1', '/x')).toBe('/x');
  expect(sanitizeMobileInternalPath('/Shop/a', '/', ['/shop'])).toBe('/Shop/a');
  expect(sanitizeMobileInternalPath('/shopping', '/', ['/shop'])).toBe('/');
});

test('web addresses that may be opened outside the app', () => {
  expect([' https://pay.test/x?y=1 ', 'http://1.2.3.4'].map(isSafeExternalHttpUrl)).toEqual([true, true]);
  const refused = [
    '//pay.test',
    'mailto:a@b.c',
    'file:///x',
    'https://pay .test',
    'https://',
    'https:\\\\pay.test',
    null,
  ];
  expect(refused.filter(isSafeExternalHttpUrl)).toEqual([]);
});
