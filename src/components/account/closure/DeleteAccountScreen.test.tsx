import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { syncQueue } from '@/core/api/syncQueue';
import { authStore } from '@/core/session/authStore';
import { biometricStorage } from '@/core/session/biometricVault';

import { Refusal } from '../../../../dev/server/api';
import { PASSWORD } from '../../../../dev/server/people';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, press, type, valueOf } from '../../../../dev/test/app';

const REQUEST = 'POST /account/deletion-request';

it('files a request with a fresh proof, and takes it back', async () => {
  const server = await openScreen('/profile/delete-account', { as: 'nurse' });
  fireEvent.press(await screen.findByRole('radio', { name: 'Other' }));
  await press('Continue to account deletion');
  await press('Submit verified deletion request');
  await screen.findByText('Enter your current password to verify your identity.');
  type('Current password', ' wrong ');
  await press('Submit verified deletion request');
  await screen.findByText('Type CLOSE in the confirmation field to proceed.');
  expect(server.requests(REQUEST)).toHaveLength(0);

  type('Type CLOSE to confirm', ' close ');
  await press('Submit verified deletion request');
  await screen.findByText('Wrong password');
  type('Current password', ` ${PASSWORD} `);
  await press('Submit verified deletion request');
  await screen.findByText('Request received');
  expect(server.requests(REQUEST)[1]?.body).toEqual({
    currentPassword: PASSWORD,
    confirmation: 'CLOSE',
    reasonCategory: 'other',
  });

  await press('Cancel deletion request');
  expect(await screen.findByRole('radio', { name: 'Other' })).toBeChecked();
});

it('offers no request while it is unknown whether there is one, and keeps no password of who keeps the account', async () => {
  const server = new StandIn();
  server.answer('GET /account/deletion-request', new Refusal(500, 'Down'));
  await openScreen('/profile/delete-account', { as: 'nurse', server });
  await screen.findByText('Down');
  expect(screen.queryByText('Continue to account deletion')).toBeNull();
  server.answer('GET /account/deletion-request', null);
  await press('Try again');
  await press('Continue to account deletion');
  type('Current password', PASSWORD);
  await press('Keep my account');
  await press('Continue to account deletion');
  expect(valueOf('Current password')).toBe('');
});

it('follows a request in any state, and clears the device without waiting for the server', async () => {
  const server = new StandIn();
  server.answer('GET /account/deletion-request', { status: 'sent_to_archive', caseId: 'C-7' });
  await openScreen('/profile/delete-account', { as: 'nurse', server });
  await screen.findByText('Deletion request in progress');
  expect(screen.getByText('sent to archive')).toBeOnTheScreen();
  expect(screen.queryByText('Cancel deletion request')).toBeNull();

  server.isAway = true;
  const request = { type: 'note', method: 'POST', endpoint: '/notes', label: 'Note', prefix: 'note' } as const;
  await syncQueue.enqueue(request);
  await biometricStorage.setVaultCredentials({ email: 'a', password: 'b' });
  expect(localStorage.getItem('quenmara.syncQueue')).toContain('/notes');
  server.answer('POST /auth/logout', () => new Promise(() => {}));
  await press('Sign out & clear this device');
  await screen.findByText('Lose 1 unsent record?');
  expect(authStore.getState().status).toBe('authenticated');
  await press('Clear and lose them');
  await waitFor(() => expect(address()).toBe('/login'));
  await waitFor(async () => expect(await biometricStorage.hasVaultSession()).toBe(false));
  expect(localStorage.getItem('quenmara.syncQueue')).not.toContain('/notes');
});
