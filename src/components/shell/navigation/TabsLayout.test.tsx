import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { router } from 'expo-router';

import { syncQueue } from '@/core/api/syncQueue';

import { Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openApp, openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';

/** Of the bar, which comes last: the screen above it may have tabs of its own. */
const tabs = () => {
  const all = screen.getAllByRole('tab');
  const barOf = (tab: (typeof all)[number] | null | undefined): unknown =>
    !tab || tab.props.role === 'tablist' ? tab : barOf(tab.parent);
  return all.filter((tab) => barOf(tab) === barOf(all.at(-1))).map((tab) => String(tab.props.accessibilityLabel));
};
/** Without their counts. */
const tabNames = () => tabs().map((label) => label.replace(/, \d+$/, ''));

test('tabs and header tell a doctor what is urgent, and ask for it once', async () => {
  const server = new StandIn();
  server.answer('GET /me/care-capabilities', { effective: ['outpatient'] });
  server.answer('GET /practice/me', new Refusal(503, 'Off', 'INDEPENDENT_PRACTICE_DISABLED'));
  server.answer('GET /telehealth-queue/sla-dashboard', { summary: { total: 12 } });
  server.answer('GET /rpm/alerts', [{ status: 'open' }, { status: 'open' }, { status: 'acknowledged' }]);
  server.answer('GET /notifications/unread-count', { count: 105 });
  await openApp('/queue', { as: 'doctor', server });
  await screen.findByLabelText('RPM alerts, 3');
  expect(tabs()).toEqual(['Today', 'Queue, 12', 'Schedule', 'Patients', 'Inbox']);
  expect(screen.getByLabelText('Care team inbox, 99+')).toBeTruthy();
  expect(screen.getByLabelText('Notifications, 105 unread')).toBeTruthy();
  await pass(1);
  const asked = server.received.map(({ method, path }) => `${method} ${path}`);
  expect(asked).toHaveLength(new Set(asked).size);

  // Another tab has a header of its own, and the one behind it stays silent.
  await act(async () => void fireEvent.press(screen.getByRole('tab', { name: 'Patients' })));
  server.received.length = 0;
  server.answer('GET /rpm/alerts', new Refusal(500, 'Down'));
  await pass(20);
  expect(server.received.map(({ path }) => path).sort()).toEqual([
    '/notifications/unread-count',
    '/rpm/alerts',
    '/telehealth-queue/sla-dashboard',
  ]);
  // One failed read is no all-clear.
  expect(screen.getByLabelText('RPM alerts, 3')).toBeTruthy();
  expect(tabs()).toContain('Queue, 12');
});

test.each<[role: string, user: object, tabs: string[]]>([
  ['nurse', {}, ['Ward', 'Queue', 'Inbox', 'Walk-ins', 'Vitals']],
  ['delivery_agent', {}, ['Assigned', 'Active Map', 'History', 'Profile']],
  ['pharmacy_admin', {}, ['Scripts', 'Facility', 'Inventory', 'Deliveries', 'Profile']],
  ['pharmacist', {}, ['Walk-ins', 'Scripts', 'Scan', 'Inventory', 'Profile']],
  ['pharmacist', { permissions: ['pharmacy.platform_review'] }, ['Scripts', 'Scan', 'Profile']],
  ['platform_pharmacist', {}, ['Scripts', 'Scan', 'Profile']],
])('a %s with %j', async (role, user, expected) => {
  const server = new StandIn();
  Object.assign(server.world.accounts.find((account) => account.user.role === role)?.user ?? {}, user);
  await openApp('/', { as: role, server });
  await waitFor(() => expect(tabNames()).toEqual(expected));
});

test('a practice of their own stands among the tabs of a doctor', async () => {
  const server = new StandIn();
  server.answer('GET /practice/me', { practice: { practiceId: 'p1', status: 'active' } });
  await openApp('/', { as: 'doctor', server });
  await waitFor(() => expect(tabNames()).toEqual(['Today', 'Queue', 'Schedule', 'Patients', 'Practice']));
});

test('who works with old settings can ask for the new ones', async () => {
  const server = new StandIn();
  server.answer('GET /me/care-capabilities', new Refusal(500, 'Down'));
  await openApp('/', { as: 'nurse', server });
  await screen.findByText(/Could not refresh your work settings/);
  expect(tabNames()).toEqual(['Queue', 'Inbox', 'Walk-ins', 'Vitals', 'Profile']);
  server.answer('GET /me/care-capabilities', { effective: ['inpatient'] });
  await press(/Could not refresh your work settings/);
  await waitFor(() => expect(tabNames()).toEqual(['Ward', 'Queue', 'Inbox', 'Vitals', 'Profile']));
  expect(screen.queryByText(/Could not refresh your work settings/)).toBeNull();
});

test('a write that was refused for want of a licence leads to the credentials', async () => {
  const server = new StandIn();
  server.answer('POST /vitals', new Refusal(403, 'Licence needed', 'CREDENTIAL_REQUIRED'));
  await openApp('/', { as: 'nurse', server });
  await screen.findAllByRole('tab');
  await act(async () => {
    await syncQueue.enqueue({ type: 'vitals', method: 'POST', endpoint: '/vitals', label: 'Vitals', prefix: 'vitals' });
  });
  await screen.findByText('Not saved — licence not verified');
  await press(/^Vitals was rejected/);
  await waitFor(() => expect(address()).toBe('/staff-identity'));
});

test('there is one set of tabs: one that is opened over a screen closes nothing, and leads back there', async () => {
  await openScreen('/walkin/con-9?name=Tobi', { as: 'nurse' });
  await screen.findByLabelText('Temperature');
  type('Temperature', '39.6');
  await act(async () => router.push('/alerts'));
  await act(async () => router.push('/(tabs)/queue'));
  await waitFor(() => expect(address()).toBe('/queue'));
  const bars = screen.getAllByRole('tab', { includeHiddenElements: true });
  expect(bars.filter(({ props }) => props.accessibilityLabel === 'Vitals')).toHaveLength(1);

  for (const place of ['/alerts', '/walkin/con-9?name=Tobi']) {
    fireEvent.press(screen.getAllByRole('button', { name: 'Go back' }).at(-1) ?? screen.root);
    await waitFor(() => expect(address()).toBe(place));
  }
  expect(valueOf('Temperature')).toBe('39.6');
});

test('the menu leads to a tab from another one, and from a screen above them; back leads the same way', async () => {
  await openApp('/(tabs)', { as: 'nurse' });
  const toProfile = async () => {
    fireEvent.press((await screen.findAllByRole('button', { name: 'Open navigation menu' })).at(-1) ?? screen.root);
    await press(/^Bisi Adeyemi/);
    await waitFor(() => expect(address()).toBe('/profile'));
  };
  await toProfile();
  await act(async () => router.push('/notifications'));
  await toProfile();
  for (const place of ['/notifications', '/profile', '/ward']) {
    await act(async () => router.back());
    expect(address()).toBe(place);
  }
  expect(router.canGoBack()).toBe(false);
});
