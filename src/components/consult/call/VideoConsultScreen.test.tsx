import { act, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import * as callMedia from '@/platform/callMedia';

import { Refusal } from '../../../../dev/server/api';
import { Tree } from '../../../../dev/server/realtime/Tree';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, pass, press } from '../../../../dev/test/app';

const ROOM = 'video-rooms/room-con-7';

let mockTree: Tree;
let mockSignIn: () => Promise<void>;
jest.mock('@/platform/realtimeClient', () => ({
  ensureFirebaseSignIn: () => mockSignIn(),
  setValue: async (path: string, value: object) => mockTree.set(path, value),
  pushValue: async (path: string, value: object) => mockTree.push(path, value),
  // As the real client's, a delivery never comes within the call that asks for it.
  watchValue: (path: string, tell: (value: unknown) => void) =>
    mockTree.watch(path, (value) => void Promise.resolve(JSON.parse(JSON.stringify(value))).then(tell)),
}));

/** Plays the device's camera, microphone and peer connection. */
function playMedia() {
  const tracks: { kind: string; enabled: boolean; isLive: boolean; stop: () => void }[] = [];
  const stream = (withVideo: boolean) => {
    const own = (withVideo ? ['audio', 'video'] : ['audio']).map((kind) => {
      const track = { kind, enabled: true, isLive: true, stop: () => void (track.isLive = false) };
      return track;
    });
    tracks.push(...own);
    const ofKind = (wanted: string) => () => own.filter(({ kind }) => kind === wanted);
    return { getTracks: () => own, getAudioTracks: ofKind('audio'), getVideoTracks: ofKind('video') };
  };
  const capture = jest.fn(async (withVideo: boolean) => stream(withVideo));
  const peer = {
    createOffer: jest.fn(async () => ({ type: 'offer', sdp: 'ours' })),
    setLocalDescription: async () => {},
    setRemoteDescription: jest.fn(async () => {}),
    addIceCandidate: jest.fn(async () => {}),
    addTrack: () => {},
    getStats: jest.fn(async () => [{}]),
    close: jest.fn(),
    restartIce: jest.fn(),
    connectionState: 'new',
    onconnectionstatechange: () => {},
  };
  const stack = {
    capture,
    release: (held: MediaStream) => held.getTracks().forEach((track) => track.stop()),
    createPeer: () => peer,
    routeSound: () => () => {},
    Video: () => null,
    Sound: () => null,
  };
  jest.spyOn(callMedia, 'findMediaStack').mockResolvedValue(stack as unknown as callMedia.MediaStack);
  const sending = () => tracks.filter(({ isLive, enabled }) => isLive && enabled).map(({ kind }) => kind);
  return { capture, stream, peer, sending };
}

const patientSays = (type: string, data: object) =>
  mockTree.push(`${ROOM}/signaling`, { type, data, senderId: 'pat-8' });
const patientJoins = () => mockTree.set(`${ROOM}/participants/pat-8`, { name: 'Efosa' });

async function call(query = '', server = new StandIn()) {
  await openScreen(`/video/con-7${query}`, { as: 'doctor', server });
  await screen.findByRole('button', { name: 'End call' });
  await pass(0.1);
  return server;
}

beforeEach(() => {
  mockTree = new Tree();
  mockSignIn = async () => {};
  process.env.EXPO_PUBLIC_FIREBASE_API_KEY = 'key';
  process.env.EXPO_PUBLIC_FIREBASE_PROJECT_ID = 'tests';
});
afterEach(() => jest.restoreAllMocks());

test("one offer is made; an earlier call's answer is passed over, and early candidates wait for the real one", async () => {
  const { peer, sending } = playMedia();
  patientSays('answer', { sdp: 'old' });
  const server = await call();
  screen.getByText('Waiting for the patient to join…');
  expect(peer.createOffer).not.toHaveBeenCalled();

  patientJoins();
  patientJoins();
  patientSays('ice-candidate', { candidate: 'early' });
  await pass(0.1);
  expect(peer.createOffer).toHaveBeenCalledTimes(1);
  expect(peer.addIceCandidate).not.toHaveBeenCalled();

  patientSays('answer', { sdp: 'theirs' });
  patientSays('answer', { sdp: 'again' });
  await screen.findByText('Connected · good');
  expect(peer.setRemoteDescription.mock.calls).toEqual([[{ type: 'answer', sdp: 'theirs' }]]);
  expect(peer.addIceCandidate.mock.calls).toEqual([[{ candidate: 'early' }]]);
  expect(server.requests('PATCH /consultations/con-7/status')).toHaveLength(1);

  mockTree.set(`${ROOM}/mode`, { userId: 'pat-8', mode: 'audio', name: 'Efosa' });
  await screen.findByText('Efosa switched to audio-only');

  const becomes = (connectionState: string) =>
    act(() => Object.assign(peer, { connectionState }).onconnectionstatechange());
  becomes('failed');
  screen.getByText('Connection lost — reconnecting…');
  expect(peer.restartIce).toHaveBeenCalledTimes(1);
  await pass(0.1);
  expect(peer.createOffer.mock.calls).toEqual([[undefined], [{ iceRestart: true }]]);
  patientSays('answer', { sdp: 'anew' });
  await pass(0.1);
  expect(peer.setRemoteDescription).toHaveBeenLastCalledWith({ type: 'answer', sdp: 'anew' });
  becomes('connected');
  screen.getByText('Connected · good');

  await press('Camera');
  becomes('disconnected');
  await pass(35);
  screen.getByText(/doesn't answer/);
  await press('End and call again');
  await screen.findByText('Waiting for the patient to join…');
  expect(server.requests('POST /video/rooms/room-con-7/end')).toHaveLength(1);
  expect(sending()).toEqual(['audio']);
});

test('a poor network offers audio; a camera that will not start again leaves the call as it is', async () => {
  const { peer, capture, sending } = playMedia();
  const server = await call();
  peer.getStats.mockResolvedValue([{ type: 'inbound-rtp', packetsLost: 40 }]);
  await pass(5);
  await press('Switch');
  expect(sending()).toEqual(['audio']);

  await press('Mute');
  await press('Switch to video');
  await pass(0.1);
  expect(sending()).toEqual(['video']);
  await press('Switch to audio');
  await press('Mute');

  capture.mockRejectedValue(new Error('The camera is in use'));
  await press('Switch to video');
  await screen.findByText('The camera is in use');
  screen.getByText('Audio-only call');
  expect(server.requests('POST /video/rooms/:id/switch-mode').map(({ body }) => body.mode)).toEqual([
    'audio',
    'video',
    'audio',
  ]);
});

test('what was muted while the call started stays muted, and leaving frees the devices but not the room', async () => {
  const { capture, stream, peer, sending } = playMedia();
  let allow = () => {};
  capture.mockImplementation((withVideo) => new Promise((done) => (allow = () => done(stream(withVideo)))));
  const server = await call();
  await press('Mute');
  allow();
  await screen.findByText('Waiting for the patient to join…');
  expect(sending()).toEqual(['video']);

  await act(async () => router.back());
  expect(sending()).toEqual([]);
  expect(peer.close).toHaveBeenCalled();
  expect(server.requests('POST /video/rooms/:id/(end|leave)')).toHaveLength(0);
});

test('a call that is ended while it asks for the camera gives it back, and leaves a room that will not end', async () => {
  const { capture, stream, sending } = playMedia();
  let allow = () => {};
  capture.mockImplementation((withVideo) => new Promise((done) => (allow = () => done(stream(withVideo)))));
  const server = await call();
  server.answer('POST /video/rooms/:id/end', new Refusal(403, 'Not the host'));
  await press('End call');
  await press('End');
  allow();
  await pass(0.1);

  screen.getByText('Call ended');
  expect(sending()).toEqual([]);
  expect(server.requests('POST /video/rooms/room-con-7/leave')).toHaveLength(1);
});

test('a call that an alert covers sends nothing, comes back as it was, and ends when another begins', async () => {
  const { peer, sending } = playMedia();
  const server = await call();
  await press('Camera');
  await act(async () => Reflect.get(globalThis, 'device').push.tap({ type: 'patient_joined_queue' }));
  expect([address(), sending()]).toEqual(['/queue', []]);
  await act(async () => router.back());
  expect(sending()).toEqual(['audio']);

  await act(async () => router.push('/video/con-6'));
  await pass(0.1);
  expect(server.requests('POST /video/rooms/room-con-7/end')).toHaveLength(1);
  expect(peer.close).toHaveBeenCalledTimes(1);
});

test('a device that cannot carry a call still tells who is there', async () => {
  await call();
  patientJoins();
  await screen.findByText('Connected · good');
  expect(screen.queryByRole('button', { name: /^Switch to/ })).toBeNull();
});

test('who is called is there though the brief hangs, and an allergy that only that names comes with it', async () => {
  const server = new StandIn();
  server.answer('GET /ai-intake/:id/brief', { brief: { allergies: ['Latex'] } });
  const letGo = server.hold('GET /ai-intake/:id/brief');
  await call('', server);
  await press('Toggle patient info');
  await pass(20);
  await act(async () => letGo());
  await screen.findByText(/^Allergies: .*Latex/);
});

test.each<[string, (server: StandIn) => unknown]>([
  ['Video calling is not configured for this build.', () => delete process.env.EXPO_PUBLIC_FIREBASE_API_KEY],
  ['Could not start the call', () => (mockSignIn = () => new Promise(() => {}))],
  ['No call room available yet', (server) => server.answer('POST /video/consultations/:id/video-token', {})],
  ['Permission denied', () => playMedia().capture.mockRejectedValue(new Error('Permission denied'))],
])('an audio call that cannot start says: %s', async (words, arrange) => {
  const server = new StandIn();
  arrange(server);
  await call('?mode=audio', server);
  await pass(30);
  screen.getByText(words, { exact: false });
  screen.getByRole('button', { name: 'Back to consultation' });
});
