import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { imagePicker } from '@/platform/imagePicker';
import { type Fix, location } from '@/platform/location';

import { Refusal } from '../../../dev/server/api';
import { DELIVERY_CODE, deliveryOf } from '../../../dev/server/records/deliveries';
import { StandIn } from '../../../dev/server/standIn';
import { openScreen, pass, press, type, valueOf } from '../../../dev/test/app';
import { PHOTO } from '../../../dev/test/camera';
import { touchAgain } from '../../../dev/test/touch';

const HERE = { lat: 6.44, lng: 3.41 };
const CODE = '5-digit delivery OTP *';
const watchers = new Set<(fix: Fix) => void>();
const move = (fix: Fix) => act(async () => watchers.forEach((tell) => tell(fix)));

beforeEach(() => {
  jest.spyOn(location, 'mayLocate').mockResolvedValue(true);
  jest.spyOn(location, 'current').mockResolvedValue(HERE);
  jest.spyOn(location, 'watch').mockImplementation(async (_, tell) => {
    watchers.add(tell);
    return () => void watchers.delete(tell);
  });
});

test('the dispatcher gives one job to a rider and one to the courier', async () => {
  const server = await openScreen('/deliveries', { as: 'pharmacy_admin' });
  const [first] = await screen.findAllByRole('button', { name: 'Assign agent' });
  if (first) fireEvent.press(first);
  expect(screen.queryByRole('button', { name: 'Assign to Ebuka Nnaji' })).toBeNull();
  await press('Assign to Musa Lawan');
  await screen.findByText('Assigned to Musa Lawan');
  await press('🚚 Fez');
  await screen.findByText(/^Dispatched via Fez \(CP-/);
  await screen.findByText('No pending deliveries');
  expect(deliveryOf(server.world, 'del-1')).toMatchObject({ status: 'assigned', agentName: 'Musa Lawan' });
});

test('a courier who got an order without an answer, and gave the job back, is sent another', async () => {
  const server = await openScreen('/deliveries', { as: 'pharmacy_admin' });
  deliveryOf(server.world, 'del-2').status = 'assigned';
  await pass(15);
  const mend = server.lose('POST /deliveries/:id/dispatch-fez');
  await press('🚚 Fez');
  await screen.findByText('No pending deliveries');
  mend();
  Object.assign(deliveryOf(server.world, 'del-1'), { status: 'pending', fezOrderNo: undefined });
  await pass(15);
  await press('🚚 Fez');
  await screen.findByText(/^Dispatched via Fez \(CP-/);
  expect(deliveryOf(server.world, 'del-1').status).toBe('assigned');
});

test('the position is reported for each open job, once in ten seconds, and only from their screen', async () => {
  const server = await openScreen('/active', { as: 'delivery_agent' });
  const reports = () =>
    server.requests('PATCH /deliveries/:id/location').map(({ path, body }) => `${path} ${body.lat}`);
  await screen.findByText('📡 Live GPS location sharing active');
  await move({ lat: 6.45, lng: 3.41 });
  await move({ lat: NaN, lng: 3.41 });
  expect(reports()).toEqual(['/deliveries/del-3/location 6.44', '/deliveries/del-4/location 6.44']);
  await press('📦 Picked up');
  expect(server.requests('PATCH /deliveries/:id/status')[0]?.body).toEqual({
    status: 'picked_up',
    location: { lat: 6.45, lng: 3.41 },
  });
  await pass(10);
  await move({ lat: 6.46, lng: 3.41 });
  expect(reports()).toHaveLength(4);
  await act(async () => router.navigate('/history'));
  expect(watchers.size).toBe(0);
});

test('a refused permission is told, and the job goes on without a position', async () => {
  jest.spyOn(location, 'mayLocate').mockResolvedValue(false);
  const server = await openScreen('/active', { as: 'delivery_agent' });
  await screen.findByText(/Enable foreground location permission/);
  await press(/Enter Patient OTP/);
  type(CODE, DELIVERY_CODE);
  await press('Confirm delivery');
  await screen.findByText('Delivery confirmed!');
  expect(server.requests('POST /deliveries/:id/confirm')[0]?.body).toEqual({ otp: DELIVERY_CODE });
});

test('at the door, code and photo outlast a wrong code and a failed reading; an unreadable photo is none', async () => {
  const server = await openScreen('/delivery/del-4', { as: 'delivery_agent' });
  await press('Enter Patient OTP & Confirm');
  jest
    .spyOn(imagePicker, 'take')
    .mockResolvedValueOnce({ ...PHOTO, base64: undefined })
    .mockResolvedValueOnce(PHOTO);
  await press('📷 Take photo');
  await screen.findByText('Could not attach proof photo.');
  await press('📷 Take photo');
  type(CODE, '1a2 3456');
  await press('Confirm delivery');
  await screen.findByText('That delivery code is not correct');
  server.answer('GET /deliveries/del-4', new Refusal(500, 'Down for a moment'));
  await pass(10);
  await screen.findByText('Down for a moment');
  expect(valueOf(CODE)).toBe('12345');
  type(CODE, DELIVERY_CODE);
  await press('Confirm delivery');
  await screen.findByText('Delivery confirmed!');
  const photoUrl = 'data:image/jpeg;base64,UEhPVE8=';
  expect(server.requests('POST /deliveries/:id/confirm')[1]?.body).toEqual({
    otp: DELIVERY_CODE,
    photoUrl,
    proofOfDelivery: { photoDataUrl: photoUrl, photoUrl },
    ...HERE,
  });
});

test('a rider who went online on the profile is online at home too, and is never called offline before', async () => {
  await openScreen('/deliveries', { as: 'delivery_agent' });
  await screen.findByText('Go online to receive jobs');
  expect(screen.queryByRole('switch')).toBeNull();
  await act(async () => router.navigate('/profile'));
  await press('Go online');
  await act(async () => router.navigate('/deliveries'));
  await screen.findByRole('switch', { name: 'You are online', checked: true });
});

test("a double tap takes one step, also where the server's answer comes between its halves", async () => {
  const server = await openScreen('/active', { as: 'delivery_agent' });
  await press('📦 Picked up');
  const [next] = await screen.findAllByRole('button', { name: '🛵 In transit' });
  if (next) await touchAgain(next);
  // Nor does who goes on tapping take the next one unseen.
  if (next) fireEvent.press(next);
  await pass(1);
  expect(server.requests('PATCH /deliveries/:id/status').map(({ body }) => body.status)).toEqual(['picked_up']);
  await press('🛵 In transit');
  expect(server.requests('PATCH /deliveries/:id/status')).toHaveLength(2);
});

test("a rider's next step is there with the answer to the last, however long the list takes", async () => {
  const server = await openScreen('/active', { as: 'delivery_agent' });
  await screen.findByText('📦 Picked up');
  const letGo = server.hold('GET /deliveries/agent/assigned');
  await press('📦 Picked up');
  await press('🛵 In transit');
  await waitFor(() => expect(screen.getAllByText(/Enter Patient OTP/)).toHaveLength(2));
  await act(async () => letGo());
});

test("a rider's history names no address that is a single text", async () => {
  const server = new StandIn();
  Object.assign(deliveryOf(server.world, 'del-5'), { deliveryAddress: '4 Allen Avenue' });
  await openScreen('/history', { as: 'delivery_agent', server });
  await screen.findByText('Unknown address');
});

test('a handover that is answered late names its address', async () => {
  const server = await openScreen('/active', { as: 'delivery_agent' });
  await press(/Enter Patient OTP/);
  type(CODE, DELIVERY_CODE);
  const letGo = server.hold('POST /deliveries/:id/confirm');
  await press('Confirm delivery');
  await act(async () => router.navigate('/history'));
  await act(async () => letGo());
  await screen.findByText('22 Allen Avenue, Ikeja: Delivery confirmed!');
});

test('a handover that got no answer is the same one when it is sent again some steps on', async () => {
  const server = await openScreen('/active', { as: 'delivery_agent' });
  await press(/Enter Patient OTP/);
  type(CODE, DELIVERY_CODE);
  const mend = [server.lose('POST /deliveries/:id/confirm'), server.lose('GET /deliveries/agent/assigned')];
  await press('Confirm delivery');
  await screen.findByText(/^No answer came/);
  await move({ lat: 6.45, lng: 3.41 });
  mend[0]?.();
  await press('Confirm delivery');
  await screen.findByText('Delivery confirmed!');
  await act(async () => mend[1]?.());
});

test('a handover whose photo hangs lets the rider go on, and is there again when it has failed', async () => {
  const server = await openScreen('/active', { as: 'delivery_agent' });
  await press(/Enter Patient OTP/);
  jest.spyOn(imagePicker, 'take').mockResolvedValueOnce(PHOTO);
  await press('📷 Take photo');
  type(CODE, DELIVERY_CODE);
  server.answer('POST /deliveries/:id/confirm', new Refusal(503, 'Busy'));
  const letGo = server.hold('POST /deliveries/:id/confirm');
  await press('Confirm delivery');
  await press('Cancel');
  expect(screen.queryByLabelText(CODE)).toBeNull();
  await act(async () => letGo());
  await pass(1);
  await press(/Enter Patient OTP/);
  expect(valueOf(CODE)).toBe(DELIVERY_CODE);
  await press('Confirm delivery');
  await pass(1);
  const [first, second] = server.requests('POST /deliveries/:id/confirm');
  expect(second?.body).toEqual(first?.body);
});

test('a delivery that needs no code is closed without one', async () => {
  const server = new StandIn();
  deliveryOf(server.world, 'del-4').otpRequired = false;
  await openScreen('/active', { as: 'delivery_agent', server });
  await press(/Enter Patient OTP/);
  await press('Confirm delivery');
  await screen.findByText('Delivery confirmed!');
  expect(server.requests('POST /deliveries/:id/confirm')[0]?.body).not.toHaveProperty('otp');
});

test('a fleet is live while its positions change and are read', async () => {
  const server = await openScreen('/delivery/live-map', { as: 'pharmacy_admin' });
  await screen.findAllByText(/^Last seen/);
  const ride = () => void (deliveryOf(server.world, 'del-4').currentLocation = { lat: 6.5 + Math.random(), lng: 3.4 });
  ride();
  await pass(30);
  await screen.findByText(/^● Live/);
  await pass(360);
  expect(screen.queryByText(/^● Live/)).toBeNull();
  ride();
  await pass(30);
  await screen.findByText(/^● Live/);
  server.isAway = true;
  await pass(600);
  expect(screen.queryByText(/^● Live/)).toBeNull();
  await screen.findByText(/^Updated \d+m ago/);
});

test.each(['/active', '/delivery/del-4'] as const)(
  'on %s a handover that arrived without an answer is not offered again',
  async (at) => {
    const server = await openScreen(at, { as: 'delivery_agent' });
    server.answer('POST /deliveries/:id/confirm', () => {
      deliveryOf(server.world, 'del-4').status = 'delivered';
      throw new Refusal(504, 'The gateway gave up');
    });
    await press(/Enter Patient OTP/);
    type(CODE, DELIVERY_CODE);
    await press('Confirm delivery');
    await screen.findByText('The gateway gave up');
    await waitFor(() => expect(screen.queryByLabelText(CODE)).toBeNull());
  },
);
