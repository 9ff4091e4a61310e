/*
 * Checks the gates that stand between signing in and working: an agreement to sign and a second
 * factor to set up. The first test takes the agreement through a failed load, reading, a failed
 * signature and an accepted one, and compares the paths in `server.received` with `EXEMPT` to see
 * that nothing else goes out meanwhile. The second leaves the setup halfway and expects the gate
 * again. What an account still has to do stands in its `owes`.
 */
import { type Asked, Refusal } from '../dev/server/api';
import { accountNamed, PASSWORD } from '../dev/server/people';
import { faultsOf } from './inspect';
import { expect, signIn, test } from './journey';

/**
 * Paths that may be asked for while the gate is closed. `/practitioners/me/credentials` matches,
 * `/practitioners/7` doesn't.
 */
const EXEMPT = /\/(auth|contracts|health|passkeys)\b|\/(practitioners|practice)\/me\b/;

test('a newcomer reads and signs the agreement, and everything held until then goes on', async ({ page, server }) => {
  server.answer('GET /me/care-capabilities', {
    facilityCareModes: ['inpatient'],
    preference: 'inpatient',
    effective: ['inpatient'],
  });
  server.answer('GET /contracts/my-agreement', new Refusal(500, 'Down'));
  await page.addInitScript(() => localStorage.setItem('quenmara.pushPrimed', '1'));
  await signIn(page, { email: 'newcomer@quenmara.example', password: PASSWORD });

  await expect(page.getByRole('heading', { name: 'Your role agreement' })).toBeVisible();
  await expect(page.getByText('We could not load your agreement')).toBeVisible();
  await expect(page.getByText('Down')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  // Marks where the closed gate begins. Requests up to here belong to signing in and aren't held
  // against the app.
  const closedAt = server.received.length;

  // Forty long paragraphs push the end out of view, so the checkbox has a reason to stay disabled
  // until the reader gets there.
  server.answer('GET /contracts/my-agreement', {
    title: 'Nurse agreement',
    audience: 'Nurses',
    version: '3',
    effective: '1 July 2026',
    sections: [{ heading: '1', body: Array(40).fill('You hand over your patients by name. '.repeat(6)) }],
    agreementKey: 'nurse',
    corpusVersion: 'c7',
  });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('heading', { name: 'Nurse agreement' })).toBeVisible();
  await expect(page.getByText('Nurses · Version 3 · Effective 1 July 2026')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);

  const accepted = page.getByRole('checkbox', { name: 'I have read and accept this agreement' });
  const name = page.getByLabel('Type your full name to sign');
  const accept = page.getByRole('button', { name: 'Accept and continue' });
  await expect(accepted).toBeDisabled();
  await page.getByText('Scroll to the end to continue · Jump to end').click();
  await expect(accepted).toBeEnabled();
  // Scrolling up again mustn't take back what reaching the end allowed.
  await page.getByText('You hand over').first().scrollIntoViewIfNeeded();
  await accepted.click();
  // Spaces don't count towards a name: this leaves two letters, which is too short to sign with.
  await name.fill(' Te ');
  await expect(accept).toBeDisabled();
  await name.fill('Test Nurse ');

  server.answer('POST /contracts/sign-user-contract', new Refusal(500, 'Try later'));
  await accept.click();
  await expect(page.getByText('Try later')).toBeVisible();
  await expect(name).toHaveValue('Test Nurse ');
  // What the gate holds isn't even sent.
  const sent = server.received.slice(closedAt).map(({ path }) => path);
  expect(sent.filter((path) => !EXEMPT.test(path))).toEqual([]);

  server.answer('POST /contracts/sign-user-contract', ({ account }: Asked) => {
    if (account) account.owes = [];
  });
  await accept.click();
  await expect(page.getByText('Agreement accepted')).toBeVisible();
  const signed = {
    signatureData: 'Typed Signature: Test Nurse',
    agreementKey: 'nurse',
    agreementVersion: '3',
    agreementTitle: 'Nurse agreement',
    corpusVersion: 'c7',
  };
  // The refused and the accepted attempt send the same: the name without its trailing space, and
  // the key and versions of the agreement that was on screen.
  expect(server.requests('POST /contracts/sign-user-contract').map(({ body }) => body)).toEqual([signed, signed]);

  // The work settings that were refused at sign-in come without a reload, and with them the right tabs.
  await expect(page.getByRole('tablist').last().getByRole('tab')).toHaveText([
    /Ward/,
    /Queue/,
    /Inbox/,
    /Vitals/,
    /Profile/,
  ]);
});

test('who owes a second factor is held until it is set up, also after leaving the setup', async ({ page, server }) => {
  const nurse = accountNamed('nurse', server.world.accounts);
  // Set before signing in, so that the gate is there from the start.
  nurse.owes = ['MFA_ENROLLMENT_REQUIRED'];
  await signIn(page, { email: nurse.user.email, password: PASSWORD });
  const gate = page.getByRole('heading', { name: 'Two-factor is required' });
  await expect(gate).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);

  await page.getByRole('button', { name: 'Set up two-factor now' }).click();
  await expect(page.getByText('Choose your second step')).toBeVisible();
  await expect(gate).toBeHidden();
  // Opening the setup hides the gate but settles nothing. The account still owes the factor, so
  // going back has to bring the gate up again.
  await page.goBack();
  await expect(gate).toBeVisible();
});
