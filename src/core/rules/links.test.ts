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
