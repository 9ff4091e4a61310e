import { resolveIncomingAppRoute, type AppKind } from './incomingRoute';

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
