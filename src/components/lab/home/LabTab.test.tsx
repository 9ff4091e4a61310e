import { act, screen } from '@testing-library/react-native';

import { signOut } from '@/components/shell/gates/signOut';
import { netStatus } from '@/core/api/netStatus';
import { syncQueue } from '@/core/api/syncQueue';
import { labOfflineLeaseStorage } from '@/core/data/labOfflineLease';
import { imagePicker } from '@/platform/imagePicker';
import { secureStorage } from '@/platform/secureStorage';

import { Refusal } from '../../../../dev/server/api';
import { addLabOrder, labOrderOf, labOrders } from '../../../../dev/server/records/labOrders';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openApp, pass, press, type } from '../../../../dev/test/app';
import { tapOneOf } from '../../../../dev/test/sheet';
import { touch } from '../../../../dev/test/touch';
import * as consoleCard from '../console/ConsoleCard';

const markTube = async () => touch(screen.getByRole('checkbox', { name: /^Confirm code written/ }));
const stored = () => Array.from({ length: localStorage.length }, (_, at) => localStorage.key(at));

afterEach(async () => {
  jest.restoreAllMocks();
  await syncQueue.clear();
  await secureStorage.remove('quenmara.labelledTubes.fac-5');
});

test('offline each tube gets a leased code of its own, and an unpaid one needs the PIN', async () => {
  jest
    .spyOn(imagePicker, 'pick')
    .mockResolvedValue({ uri: 'file:///tube.jpg', type: 'image/jpeg', base64: 'VFVCRQ==' });
  const server = await openApp('/', { as: 'lab_technician' });
  await press('Lease 50 Codes');
  await screen.findByText('50/50 codes (X1)');
  server.isAway = true;
  act(() => netStatus.set(false));

  await press('Gate #1 Locked — Collect Receipt or STAT PIN');
  await screen.findByRole('button', { name: 'Offline Lease (X1-01)' });
  await markTube();
  await press('Queue Offline Collection');
  await screen.findByText(/^Gate #1 Locked: enter STAT Supervisor PIN/);
  type('Supervisor PIN (4-8 digits)', '2468');
  type('Clinical Override Reason', 'Bleeding');
  await press('🖼 Attach Photo');
  await screen.findByRole('button', { name: 'Remove Photo' });
  await press('Queue Offline Collection');
  await screen.findByText('49/50 codes (X1)');
  await pass(1);
  expect(localStorage.getItem('quenmara.syncQueue')).toMatch(/X1-01/);
  expect(localStorage.getItem('quenmara.syncQueue')).not.toMatch(/VFVCRQ/);

  // The code that this sheet offers is used from another screen meanwhile.
  await press('Redraw (-R1)');
  await screen.findByRole('button', { name: 'Offline Lease (X1-02)' });
  await act(() => labOfflineLeaseStorage.consumeLeasedCode('fac-5', 'X1-02'));
  await markTube();
  await screen.findByText(/^That leased code is no longer free/);
  await pass(1);
  expect(screen.getByRole('button', { name: 'Queue Offline Collection' })).toBeDisabled();
  await markTube();
  await press('Queue Offline Collection');
  await screen.findByText('Offline specimen queued with tube code X1-03');

  server.isAway = false;
  act(() => netStatus.set(true));
  await pass(30);
  expect(['lab-1', 'lab-4'].map((id) => labOrderOf(server.world, id).handwrittenCode)).toEqual(['X1-01', 'X1-03']);
  const photo = 'data:image/jpeg;base64,VFVCRQ==';
  expect(server.requests('POST /laboratories/orders/lab-1/specimens')).toMatchObject([
    { body: { tubePhotoUrl: photo, tubePhotoDataUrl: photo, statOverridePin: '2468' } },
  ]);
  expect(stored().filter((key) => key?.includes('.photo.'))).toEqual([]);
});

test('a leased code that is on a tube stays with its patient, though the payment gate refused and the sheet was left', async () => {
  const server = await openApp('/', { as: 'lab_technician' });
  await press('Lease 50 Codes');
  await screen.findByText(/50 codes \(X1\)/);
  const next = (await labOfflineLeaseStorage.peekNextLeasedCode('fac-5')) ?? '';
  server.isAway = true;
  act(() => netStatus.set(false));
  await press('Gate #1 Locked — Collect Receipt or STAT PIN');
  await screen.findByRole('button', { name: `Offline Lease (${next})` });
  await markTube();
  await press('Queue Offline Collection');
  await screen.findByText(/^Gate #1 Locked: enter STAT Supervisor PIN/);
  await tapOneOf('Close', -1);
  await pass(1);
  expect(screen.queryByText(new RegExp(`^Next offline tube code: ${next} `))).toBeNull();
  await press('Redraw (-R1)');
  await screen.findByRole('button', { name: /^Offline Lease \(X1-/ });
  expect(screen.queryByRole('button', { name: `Offline Lease (${next})` })).toBeNull();
  await tapOneOf('Close', -1);

  await press('Gate #1 Locked — Collect Receipt or STAT PIN');
  await screen.findByRole('button', { name: `Offline Lease (${next})` });
  type('Supervisor PIN (4-8 digits)', '2468');
  type('Clinical Override Reason', 'Bleeding');
  await press('Queue Offline Collection');
  // Nobody is asked to draw them again.
  await screen.findByText(`Tube ${next} has been drawn`);
  await screen.findByRole('button', { name: 'Draw Again' });
});

test('a tube that the server refused is put right under its code, not drawn again', async () => {
  const server = await openApp('/', { as: 'lab_technician' });
  await press('Lease 50 Codes');
  await screen.findByText(/50 codes \(X1\)/);
  const code = (await labOfflineLeaseStorage.peekNextLeasedCode('fac-5')) ?? '';
  server.isAway = true;
  act(() => netStatus.set(false));
  await press('Gate #1 Locked — Collect Receipt or STAT PIN');
  await screen.findByRole('button', { name: `Offline Lease (${code})` });
  await markTube();
  type('Clinical Override Reason', 'Bleeding');
  type('Supervisor PIN (4-8 digits)', '1111');
  await press('Queue Offline Collection');
  await screen.findByText('It waits on this device for a signal.');
  server.isAway = false;
  act(() => netStatus.set(true));
  await pass(30);
  await screen.findByText('The server refused it: That supervisor PIN is wrong');

  await press('Correct & Send Tube');
  type('Clinical Override Reason', 'Bleeding');
  type('Supervisor PIN (4-8 digits)', '2468');
  await press('Queue Offline Collection');
  await pass(30);
  expect(labOrderOf(server.world, 'lab-1').handwrittenCode).toBe(code);
  expect(screen.queryByText(/^The server refused it|failed to sync/)).toBeNull();
});

test.each(['that was refused before its owner signed out', 'that has arrived and was rejected again'])(
  'nobody waits for a tube %s',
  async (fate) => {
    const isRefused = fate.includes('refused');
    const server = await openApp('/', { as: 'lab_technician' });
    await press('Lease 50 Codes');
    await screen.findByText(/50 codes \(X1\)/);
    server.isAway = true;
    act(() => netStatus.set(false));
    await press('Redraw (-R1)');
    await screen.findByRole('button', { name: /^Offline Lease \(X1-/ });
    await markTube();
    await press('Queue Offline Collection');
    await screen.findByText('It waits on this device for a signal.');
    if (isRefused) server.answer('POST /laboratories/orders/lab-4/specimens', new Refusal(422, 'Unknown code'));
    server.isAway = false;
    act(() => netStatus.set(true));
    await pass(30);

    if (isRefused) {
      await screen.findByText('The server refused it: Unknown code');
      await act(signOut);
      screen.unmount();
      await openApp('/', { as: 'lab_admin', server });
    } else {
      Object.assign(labOrderOf(server.world, 'lab-4'), { status: 'sample_rejected', handwrittenCode: undefined });
      await pass(30);
    }
    await screen.findByRole('button', { name: 'Redraw (-R1)' });
    expect(screen.queryByText('It waits on this device for a signal.')).toBeNull();
  },
);

test('a card opens the board also beside its summary, and its buttons only their sheets', async () => {
  const server = new StandIn();
  labOrders(server.world).splice(0, Infinity, labOrderOf(server.world, 'lab-6'));
  await openApp('/', { as: 'lab_technician', server });
  await press('MLSCN Sign-Off');
  expect(address()).toBe('/lab');
  await tapOneOf('Cancel', -1);
  await touch(screen.getByText(/^Paid \/ Cleared/));
  expect(address()).toBe('/lab/incoming');
});

test('tab, console and badge read the orders once between them, and a long list draws only its top and what changes', async () => {
  const server = new StandIn();
  for (let count = 0; count < 1000; count++) addLabOrder(server.world, { patientId: 'pat-2', tests: ['Widal'] });
  const drawn = jest.spyOn(consoleCard, 'ConsoleCard');
  await openApp('/', { as: 'lab_technician', server });
  await press('Full Workbench');
  await screen.findByRole('tab', { name: /Processed/ });
  const before = server.requests('GET /laboratories/fac-5/orders').length;
  await pass(60);
  expect(server.requests('GET /laboratories/fac-5/orders').length - before).toBe(4);
  expect(screen.getAllByText('Fatima Aliyu').length).toBeLessThan(40);

  drawn.mockClear();
  Object.assign(labOrders(server.world)[1] ?? {}, { status: 'processing' });
  await pass(120);
  expect(drawn.mock.calls.map(([{ order }]) => order.status)).toEqual(['processing']);
  // The rows that weren't drawn again have aged all the same.
  expect(screen.queryByText(/ · now$/)).toBeNull();
});

test('an order that was routed from elsewhere is claimed with its PIN', async () => {
  await openApp('/', { as: 'lab_technician' });
  await press('Claim Transfer PIN');
  await press('Claim Order to Lab Queue');
  await screen.findByText(/^Enter the 6-digit Transfer PIN/);
  type('Transfer PIN', '482913');
  await press('Claim Order to Lab Queue');
  await screen.findByText('Order lab-10 claimed to your laboratory!');
  await screen.findByText('Mercy Tarka');
});

test('orders that could not be read are not none, and a cancelled one takes no money', async () => {
  const server = new StandIn();
  server.answer('GET /laboratories/:labId/orders', new Refusal(500, 'Down'));
  await openApp('/', { as: 'lab_admin', server });
  await screen.findByText('Down');
  expect(screen.queryByText('0')).toBeNull();
  server.answer('GET /laboratories/:labId/orders', [{ ...labOrderOf(server.world, 'lab-9') }]);
  await press('Try again');
  await screen.findByText('Bashir Lamido');
  expect(screen.queryByRole('button', { name: /^Gate #1/ })).toBeNull();
});
