import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import * as links from '@/platform/links';

import { Refusal, type Asked } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, pass, press, type } from '../../../../dev/test/app';
import { said } from '../../../../dev/test/sheet';

async function openWith(record: object) {
  const server = new StandIn();
  server.answer('GET /ai-intake/con-1/emergency', { sessionId: 'con-1', ...record });
  return openScreen('/emergency/con-1', { as: 'nurse', server });
}

it('is taken, worked through and closed', async () => {
  await openScreen('/emergency/con-1', { as: 'nurse' });
  await press("I'm taking this");
  await screen.findByText(/Acknowledged · 1 doctor\(s\) alerted · taken by Bisi Adeyemi/);
  await act(async () => fireEvent.press(screen.getByRole('checkbox', { name: /^Sit the patient up/ })));
  await screen.findByRole('checkbox', { checked: true });
  await press('Start ED episode');
  await press('Other');
  await press('Close emergency');
  await screen.findByText('Add a note for this outcome.');
  type('Note', 'In theatre');
  await press('Close emergency');
  await screen.findByText('Closed: Other — In theatre');
  expect(screen.getByRole('checkbox', { checked: true })).toBeDisabled();
});

it('says within seconds that taking it got no answer, and lets go of the button', async () => {
  const server = await openScreen('/emergency/con-1', { as: 'nurse' });
  await screen.findByText("I'm taking this");
  server.hold('POST /ai-intake/:id/emergency/acknowledge');
  await press("I'm taking this");
  await pass(16);
  expect(screen.getByText(/^No answer came: don't rely on it/)).toBeOnTheScreen();
  // It had arrived, and so it is shown as taken.
  await screen.findByText(/taken by Bisi Adeyemi/);
});

it('names its patient in what is said over the next one', async () => {
  const server = await openScreen('/emergency/con-1', { as: 'nurse' });
  const letGo = server.hold('POST /ai-intake/:id/emergency/ed-episode');
  await press('Start ED episode');
  await act(async () => router.push('/walkin/con-9?name=Tobi'));
  await act(async () => letGo());
  expect(said()).toMatch(/^Chinedu Okeke: ED episode started/);
});

it('keeps every step that was marked when the answers cross', async () => {
  const server = await openScreen('/emergency/con-1', { as: 'nurse' });
  const tick = async (name: RegExp) => act(async () => fireEvent.press(await screen.findByRole('checkbox', { name })));
  const answers: (() => void)[] = [];
  // Each knows of its own step alone, as when both were asked at once.
  server.answer('POST /ai-intake/:id/emergency/checklist', ({ body }: Asked) => {
    const escalation = { sessionId: 'con-1', checklistProgress: { [String(body.itemId)]: { done: true } } };
    return new Promise((done) => answers.push(() => done({ escalation })));
  });
  await tick(/^Aspirin/);
  await tick(/^Sit the patient up/);
  server.hold('GET /ai-intake/:id/emergency');
  for (const answer of answers.reverse()) await act(async () => answer());
  expect(screen.getAllByRole('checkbox', { checked: true })).toHaveLength(2);
});

it('asks one hospital at a time for a transfer', async () => {
  const server = await openWith({ status: 'acknowledged', facilityId: 'fac-1' });
  server.answer('POST /ai-intake/con-1/emergency/transfer', () => new Promise(() => {}));
  await press('Stabilise & Transfer');
  await press('Facility vehicle');
  await press('Mainland Emergency Centre — 7.8 km');
  await press('Lagoon View Hospital — 3.2 km');
  expect(server.requests('POST /ai-intake/con-1/emergency/transfer').map(({ body }) => body)).toEqual([
    { toFacilityId: 'fac-mainland', transportMode: 'other' },
  ]);
});

it('offers no second hospital when the request to the first arrived and its answer was lost', async () => {
  const atSite = { sessionId: 'con-1', status: 'acknowledged', facilityId: 'fac-1' };
  const server = await openWith(atSite);
  await press('Stabilise & Transfer');
  await press('Facility vehicle');
  server.answer('POST /ai-intake/con-1/emergency/transfer', new Refusal(504, 'Gateway timeout'));
  let answer = (_: unknown) => {};
  server.answer('GET /ai-intake/con-1/emergency', () => new Promise((done) => (answer = done)));
  await press('Mainland Emergency Centre — 7.8 km');
  await pass(1);
  expect(screen.getByRole('button', { name: /Lagoon View Hospital/ })).toBeDisabled();

  await act(async () => answer({ ...atSite, status: 'transfer_requested', transferId: 'tr-1' }));
  await screen.findByText('Patient · Transfer requested');
  expect(screen.queryByText(/Lagoon View Hospital/)).toBeNull();
});

it("dials nothing but the digits of a stranger's number", async () => {
  const openLink = jest.spyOn(links, 'openLink').mockResolvedValue(true);
  await openWith({ status: 'alerted', anonymous: true, followUpDetails: { phone: '+234 803*21#', canTravel: false } });
  await press(/^Call them/);
  expect(openLink).toHaveBeenCalledWith('tel:+234803');
  expect(screen.getByText(/^Alone and cannot travel/)).toBeOnTheScreen();
});

it('reaches a patient at home by phone or in their consultation', async () => {
  const openLink = jest.spyOn(links, 'openLink').mockResolvedValue(true);
  await openWith({ context: { kind: 'home' }, patientPhone: '0803 555 0101', consultationId: 'con-1' });
  await press('Call patient');
  expect(openLink).toHaveBeenCalledWith('tel:08035550101');
  openLink.mockResolvedValue(false);
  await press('Call patient');
  await screen.findByText('This device cannot call. Dial 0803 555 0101 on a phone.');
  await press('Open consultation');
  expect(address()).toBe('/consult/con-1');
});

it("says so of another site's", async () => {
  await openScreen('/emergency/con-1', { as: 'clinic-nurse' });
  await screen.findByText('This emergency could not be found, or it belongs to another site.');
});

it('does not call a drug marked that a colleague has just given', async () => {
  const server = await openScreen('/emergency/con-1', { as: 'nurse' });
  const aspirin = await screen.findByRole('checkbox', { name: /^Aspirin/ });
  const record = {
    sessionId: 'con-1',
    firstAid: { combinedStaff: [{ id: 'aspirin', step: 'Aspirin', isDrug: true }] },
  };
  server.answer('GET /ai-intake/con-1/emergency', { ...record, checklistProgress: { aspirin: { done: true } } });
  await act(async () => fireEvent.press(aspirin));
  await screen.findByText(/A colleague has just marked this as done/);
  expect(server.requests('POST /ai-intake/:id/emergency/checklist')).toEqual([]);
});
