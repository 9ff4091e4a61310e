import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { router } from 'expo-router';

import { Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, pass, press, type } from '../../../../dev/test/app';

describe('the inbox', () => {
  test('a tap opens what a notification points to at once, and marks it read beside', async () => {
    const server = await openScreen('/notifications', { as: 'doctor' });
    await screen.findByText('2 unread');
    const letGo = server.hold('PATCH /notifications/:id/read');
    await press(/A patient wrote/);

    await screen.findByText('Care Team Inbox');
    expect(address()).toBe('/care-team-inbox');
    expect(server.requests('PATCH /notifications/:id/read')).toHaveLength(1);
    await act(async () => letGo());
  });

  test('a notification that leads to a tab opens it over the list, and leaves one set of tabs', async () => {
    const server = new StandIn();
    server.answer('GET /notifications', [{ id: 'n1', title: 'Somebody waits', type: 'walk_in', read: true }]);
    await openScreen('/notifications', { as: 'nurse', server });
    await press(/Somebody waits/);
    expect(address()).toBe('/walkins');
    const tabs = screen.getAllByRole('tab', { hidden: true }).map(({ props }) => String(props.accessibilityLabel));
    expect(tabs.filter((label) => label === 'Vitals')).toHaveLength(1);
    await act(async () => router.back());
    expect(address()).toBe('/notifications');
  });

  test('a refused mark is taken back; one without an answer waits', async () => {
    const server = new StandIn();
    server.answer('GET /notifications', [{ id: 'n1', title: 'Rota changed' }]);
    server.answer('GET /notifications/unread-count', { count: 1 });
    server.answer('PATCH /notifications/:id/read', new Refusal(403, 'Not yours'));
    await openScreen('/notifications', { as: 'doctor', server });
    await press(/Rota changed/);
    await screen.findByText('Not yours');
    screen.getByText('1 unread');

    server.answer('PATCH /notifications/:id/read', new Refusal(503, 'Busy'));
    await press(/Rota changed/);
    await screen.findByText('Marked read — this will sync when you reconnect.');
    screen.getByText('All caught up');
  });

  test('marking all leaves unread what has come since the list was read', async () => {
    const server = new StandIn();
    const rota = { id: 'rota', title: 'Rota changed' };
    const potassium = { id: 'potassium', title: 'Potassium 7.2' };
    server.answer('GET /notifications', [rota]);
    server.answer('GET /notifications/unread-count', { count: 1 });
    server.answer('PATCH /notifications/read-all', {});
    server.answer('PATCH /notifications/rota/read', {});
    await openScreen('/notifications', { as: 'doctor', server });
    await screen.findByText('1 unread');
    server.answer('GET /notifications', [potassium, rota]);
    server.answer('GET /notifications/unread-count', { count: 2 });
    await press('Mark all read');
    await screen.findByText('Potassium 7.2');
    screen.getByText('1 unread');
    await waitFor(() => expect(server.requests('PATCH /notifications/rota/read')).toHaveLength(1));
    await pass(1);
    expect(server.requests('PATCH /notifications/read-all')).toHaveLength(0);
    await press('Mark all read');
    await waitFor(() => expect(server.requests('PATCH /notifications/read-all')).toHaveLength(1));
  });

  test('when marking all fails they are marked one by one, and what is left stays counted', async () => {
    const server = new StandIn();
    server.answer('GET /notifications', [
      { id: 'n1', title: 'First' },
      { id: 'n2', title: 'Second' },
    ]);
    server.answer('GET /notifications/unread-count', { count: 60 });
    server.answer('PATCH /notifications/read-all', new Refusal(500, 'Try later'));
    server.answer('PATCH /notifications/n2/read', new Refusal(404, 'Gone'));
    await openScreen('/notifications', { as: 'doctor', server });
    await press('Mark all read');

    await screen.findByText('Try later');
    screen.getByText('59 unread');
    const isUnread = (name: string) => !!within(screen.getByRole('button', { name })).queryByLabelText('Unread');
    expect([isUnread('First'), isUnread('Second')]).toEqual([false, true]);
  });
});

test('each setting is saved alone, and only a switch that was refused goes back', async () => {
  const server = await openScreen('/notification-settings', { as: 'nurse' });
  const flip = async (name: string) => {
    const row = await screen.findByRole('switch', { name });
    await act(async () => void fireEvent.press(row));
  };
  await flip('Enable quiet hours');
  type('From', '21:30');
  await act(async () => fireEvent(screen.getByLabelText('From'), 'blur'));
  server.answer('PUT /notifications/preferences', new Refusal(409, 'SMS is required for your role'));
  await flip('SMS');

  await screen.findByText('SMS is required for your role');
  expect(screen.getByRole('switch', { name: 'SMS' })).toBeChecked();
  expect(screen.getByRole('switch', { name: 'Enable quiet hours' })).toBeChecked();
  expect(server.requests('PUT /notifications/preferences').map(({ body }) => body)).toEqual([
    { quietHoursEnabled: true },
    { quietHoursStart: '21:30' },
    { smsEnabled: false },
  ]);

  const letGo = server.hold('PUT /notifications/preferences');
  await flip('Email');
  await flip('Email');
  for (const text of ['22:15', '23:00']) {
    type('From', text);
    await act(async () => fireEvent(screen.getByLabelText('From'), 'blur'));
  }
  expect(server.requests('PUT /notifications/preferences')).toHaveLength(5);
  await act(async () => letGo());

  type('To', '06:15');
  await press('Back');
  expect(server.requests('PUT /notifications/preferences').at(-1)?.body).toEqual({ quietHoursEnd: '06:15' });
});
