import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { authStore } from '@/core/session/authStore';

import { Refusal } from '../../../../dev/server/api';
import { address, openApp, press, type } from '../../../../dev/test/app';

it('opens a facility’s workspace: faults are told at their fields, a refusal keeps what was typed', async () => {
  const server = await openApp('/register?type=clinic&siteName=Hope%20Clinic%20II&name=Ada%20Obi');
  await press('Create Small Clinic workspace now');
  expect(await screen.findByText('Check the highlighted fields')).toBeOnTheScreen();
  expect(screen.getByText('Enter a valid email address')).toBeOnTheScreen();

  type('Email', 'ada@hope.ng');
  expect(screen.queryByText('Enter a valid email address')).toBeNull();
  type('Phone number', '08031234567');
  type('Create password', 'Longer-Pass1');
  const consent = screen.getByRole('checkbox');
  fireEvent.press(consent);
  await press('Create Small Clinic workspace now');
  expect(await screen.findByText(/accept the Partner Service Agreement/)).toBeOnTheScreen();
  fireEvent.press(consent);
  expect(server.requests('POST /facility-enrollment/self-onboard')).toHaveLength(0);

  server.answer('POST /facility-enrollment/self-onboard', new Refusal(409, 'This email is taken'));
  await press('Create Small Clinic workspace now');
  expect(await screen.findByText('This email is taken')).toBeOnTheScreen();
  expect(server.requests('POST /site-interest')).toHaveLength(0);

  const account = server.world.accounts.find(({ user }) => user.role === 'clinic_admin');
  const tokens = account && server.world.openSession(account);
  server.answer('POST /facility-enrollment/self-onboard', { tokens, user: account?.user });
  await press('Create Small Clinic workspace now');
  await waitFor(() => expect(authStore.getState().user).toMatchObject({ facilityName: 'Hope Clinic II' }));
  expect(await screen.findByText('Welcome! Hope Clinic II workspace is live in Sandbox Onboarding.')).toBeOnTheScreen();
  await waitFor(() => expect(address()).not.toContain('register'));
  expect(server.requests('POST /site-interest')).toHaveLength(1);
});

it('takes a doctor on to setting up the practice', async () => {
  const server = await openApp('/register?email=ada%40obi.ng&phone=08031234567&name=Ada%20Obi');
  await screen.findByText('Set up your practice');
  type('Create password', 'Longer-Pass1');
  fireEvent.press(screen.getByRole('checkbox'));
  await press('Create account & continue setup');
  await waitFor(() => expect(address()).toBe('/practice/onboarding'));
  expect(server.requests('POST /site-interest/practice-apply')[0]?.body).toMatchObject({ source: 'pro_app' });
});

it('keeps one modality at least', async () => {
  await openApp('/register?type=radiology_center');
  for (const name of ['Digital X-Ray', 'Ultrasound']) await press(name);
  expect(screen.getByRole('button', { name: 'Digital X-Ray' })).not.toBeSelected();
  expect(screen.getByRole('button', { name: 'Ultrasound' })).toBeSelected();
});
