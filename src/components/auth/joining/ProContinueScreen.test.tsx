import { screen, waitFor } from '@testing-library/react-native';
import type { Href } from 'expo-router';

import { authStore } from '@/core/session/authStore';
import { tokenStorage } from '@/core/session/storage';

import { accountNamed } from '../../../../dev/server/people';
import { Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openApp, press } from '../../../../dev/test/app';

// The last test's session lies in the secure store.
beforeEach(() => tokenStorage.clear());

describe('a link that leads straight on', () => {
  // In the enrolment row the link says `siteName=Other`, but the registration is expected to get
  // "Savannah Scans": the word of the server outweighs the link. In the last row a phone of 41
  // characters counts for nothing, which leaves the link empty and leads to the landing screen.
  it.each<[Href, string]>([
    ['/continue?logout=1&facilityType=clinic', '/register?track=clinic'],
    ['/continue?token=t-1&invite=invite-pharmacist&phone=0803', '/activate?token=t-1&phone=0803'],
    [
      '/join?token=enrol-radiology&enrollmentToken=enrol-radiology&siteName=Other',
      '/register?enrollmentToken=enrol-radiology&track=radiology_center&siteName=Savannah+Scans&name=Bola+Idowu&email=bola%40savannah.example&phone=08031234567',
    ],
    ['/join?type=hospital', '/register?track=hospital'],
    [`/continue?phone=${'0'.repeat(41)}`, '/landing'],
  ])('%s, signed out', async (link, place) => {
    await openApp(link);
    await waitFor(() => expect(address()).toBe(place));
  });

  it('signs a signed-in person out only once they agree', async () => {
    const server = await openApp('/continue?logout=1', { as: 'nurse' });
    await screen.findByText(/Sign out first to register a new account/);
    // Opening the link alone must not end the session; that is checked before the press, as
    // afterwards it could no longer be told apart.
    expect(authStore.getState().status).toBe('authenticated');
    await press('Sign Out & Continue Registration');
    await waitFor(() => expect(address()).toBe('/register'));
    expect(server.requests('POST /auth/logout')).toHaveLength(1);
  });
});

describe('a sign-in handed over from another app', () => {
  // The link also carries `logout=1`, and the hand-over has to win: the text speaks of following
  // the link, not of registering.
  it('takes the place of the session on this device only once its owner agrees', async () => {
    const server = await openApp('/continue?handoffToken=handoff-nurse&logout=1', { as: 'receptionist' });
    await screen.findByText(/Sign out first to follow this link/);
    // It works once: until then it stays good.
    expect(server.requests('POST /auth/redeem-handoff')).toHaveLength(0);
    // The receptionist is still the one signed in while the question stands; the nurse takes over
    // only after the press.
    expect(authStore.getState().user).toMatchObject({ role: 'receptionist' });
    await press('Sign Out & Continue');
    await waitFor(() => expect(address()).toBe('/notifications'));
    expect(authStore.getState().user).toMatchObject({ role: 'nurse' });
  });

  it('leads to nothing outside the work', async () => {
    const server = new StandIn();
    const account = accountNamed('nurse', server.world.accounts);
    const signedIn = { tokens: server.world.openSession(account), user: account.user };
    // The answer holds a valid session but points outside the app. The sign-in has to count all
    // the same, with the link's own `next` used in place of that address.
    server.answer('POST /auth/redeem-handoff', { ...signedIn, redirectPath: 'https://elsewhere.example/' });
    await openApp('/continue?handoffToken=h-1&next=staff-identity', { server });
    await waitFor(() => expect(address()).toBe('/staff-identity'));
  });

  it('tells why it failed, and can be tried again when nobody answered', async () => {
    const server = new StandIn();
    // Set before the app opens, so that the first attempt already meets the silence.
    server.isAway = true;
    await openApp('/continue?handoffToken=handoff-nurse', { server });
    expect(await screen.findByText(/^No answer came/)).toBeOnTheScreen();
    server.isAway = false;
    // A refusal is an answer, unlike the silence before: asking again would not help, so the
    // button has to be gone. `queryByRole` gives null for that where `getByRole` would throw.
    server.answer('POST /auth/redeem-handoff', new Refusal(410, 'Used already'));
    await press('Try again');
    expect(await screen.findByText('Used already')).toBeOnTheScreen();
    expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull();
  });
});

describe('a link that asks first', () => {
  it('offers an invited colleague the registration, signed in only after signing out', async () => {
    const server = await openApp('/join?invite=invite-pharmacist', { as: 'nurse' });
    expect(await screen.findByText(/signed in as nurse@quenmara.example. Sign out to register/)).toBeOnTheScreen();
    // In a dead spot nobody waits for the server's word.
    server.answer('POST /auth/logout', () => new Promise(() => {}));
    await press('Sign Out & Continue Registration');
    // Matches just the beginning, as the names and the e-mail from the invitation may follow.
    await waitFor(() => expect(address()).toMatch(/^\/register\?inviteToken=invite-pharmacist&track=pharmacy/));
    expect(await screen.findByText('Complete invited registration')).toBeOnTheScreen();
  });

  it('sends an invited patient to their own app', async () => {
    await openApp('/continue?invite=invite-patient');
    expect(await screen.findByRole('button', { name: 'Open in Quenmara Patient' })).toBeOnTheScreen();
  });

  it("opens nobody's work by the activation link of somebody else", async () => {
    await openApp('/continue?token=t-1&email=new.nurse%40quenmara.example', { as: 'nurse' });
    // The panel has to name the account that the link is for, not the nurse who is signed in.
    await screen.findByText(/Sign out first to activate the account of new\.nurse@/);
  });

  it('confirms an e-mail address, and leads on through the sign-in', async () => {
    const server = new StandIn();
    // The first attempt fails and the second succeeds, which shows that this link can be used
    // again. It also carries an invitation, and the confirmation of the address has to come before
    // that.
    server.answer('GET /auth/verify-email', new Refusal(500, 'Try later'));
    await openApp('/continue?verifyEmailToken=confirm-email&invite=invite-patient', { server });
    expect(await screen.findByText('Try later')).toBeOnTheScreen();
    server.answer('GET /auth/verify-email', {});
    await press('Try again');
    await press('Sign in to continue onboarding');
    await waitFor(() => expect(address()).toMatch(/^\/login/));
  });

  it('lets who began on WhatsApp claim the account', async () => {
    // The plus is written as %2B because a bare one would be read as a blank in a query.
    await openApp('/continue?source=whatsapp&phone=%2B2348031234567');
    await press('Claim / Activate with Phone OTP');
    await waitFor(() => expect(address()).toMatch(/^\/forgot-password\?mode=phone/));
  });
});
