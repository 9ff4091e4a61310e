import type { BrowserContext, Page } from '@playwright/test';

import { Tree } from '../dev/server/realtime/Tree';
import { connect, signInAnswer } from '../dev/server/realtime/wire';
import { chromium } from './chromium';
import { expect, test, visit, workAs } from './journey';

const ROOM = 'video-rooms/room-con-7';

test.use({
  permissions: ['camera', 'microphone'],
  launchOptions: {
    executablePath: chromium(),
    args: ['--use-fake-device-for-media-stream', '--allow-loopback-in-peer-connection'],
  },
});

test('doctor and patient see each other, go on by sound and back, and the end frees the devices', async ({
  page,
  context,
  server,
}) => {
  const tree = await leadToStandIn(context);
  // What an earlier call has left in the room.
  tree.push(`${ROOM}/signaling`, { type: 'answer', senderId: 'pat-8', data: { type: 'answer', sdp: 'v=0' } });
  await recordCaptures(page);
  await workAs(page, 'doctor');
  await visit(page, '/video/con-7');
  await expect(page.getByText('Waiting for the patient to join…')).toBeVisible({ timeout: 60_000 });

  const patient = await joinAsPatient(context, tree);
  await page.bringToFront();
  await expect(page.getByText(/^Connected\s·/)).toBeVisible();
  await expectMoving(() => framesOf(page, "The patient's video"));
  await expectMoving(() => patient.framesReceived());

  await page.getByRole('button', { name: 'Switch to audio' }).click();
  await expect(page.getByText('Audio-only call')).toBeVisible();
  expect(await liveTracks(page)).toEqual(['audio']);
  await expect.poll(() => tree.get(`${ROOM}/mode`)).toMatchObject({ mode: 'audio' });
  await expectMoving(() => page.locator('audio').evaluate((sound: HTMLAudioElement) => sound.currentTime));

  await page.getByRole('button', { name: 'Switch to video' }).click();
  await expectMoving(() => framesOf(page, "The patient's video"));
  await expectMoving(() => patient.framesReceived());
  expect((await liveTracks(page)).sort()).toEqual(['audio', 'video']);

  await page.getByRole('button', { name: 'End call' }).click();
  await page.getByRole('button', { name: 'End', exact: true }).click();
  await expect(page.getByText('Call ended')).toBeVisible();
  expect(await liveTracks(page)).toEqual([]);
  await expect.poll(() => server.requests('POST /video/rooms/:id/end').length).toBe(1);
});

/** The app's real client of the realtime database speaks to a tree in this process. */
async function leadToStandIn(context: BrowserContext): Promise<Tree> {
  const tree = new Tree();
  await context.addInitScript(() => {
    Object.assign(globalThis, { device: { realtime: { settings: () => ({ apiKey: 'key', projectId: 'journey' }) } } });
  });
  await context.route(/identitytoolkit/, (route) => route.fulfill(signInAnswer()));
  await context.routeWebSocket(/journey-default-rtdb/, (socket) => {
    const { receive, close } = connect(tree, new URL(socket.url()).host, (text) => socket.send(text));
    socket.onMessage((text) => receive(String(text)));
    socket.onClose(close);
  });
  return tree;
}

/** A blank page that answers the doctor's offer, as the patient's app does. */
async function joinAsPatient(context: BrowserContext, tree: Tree) {
  const page = await context.newPage();
  await page.route('**/patient', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
  await page.goto('/patient');
  await page.exposeFunction('signal', (type: string, data: object) =>
    tree.push(`${ROOM}/signaling`, { type, senderId: 'pat-8', data, timestamp: Date.now() }),
  );
  const peer = await page.evaluateHandle(async () => {
    const connection = new RTCPeerConnection();
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true, video: true });
    for (const track of stream.getTracks()) connection.addTrack(track, stream);
    connection.onicecandidate = ({ candidate }) =>
      candidate && Reflect.get(window, 'signal')('ice-candidate', candidate.toJSON());
    return connection;
  });

  const seen = new Set<string>();
  tree.watch(`${ROOM}/signaling`, (messages) => {
    for (const [key, message] of Object.entries<{ type: string; senderId: string; data: never }>(Object(messages))) {
      if (seen.has(key) || message.senderId === 'pat-8') continue;
      seen.add(key);
      void peer.evaluate(async (connection, { type, data }) => {
        if (type !== 'offer') return connection.addIceCandidate(data);
        await connection.setRemoteDescription(data);
        await connection.setLocalDescription();
        await Reflect.get(window, 'signal')('answer', connection.localDescription?.toJSON());
      }, message);
    }
  });
  tree.set(`${ROOM}/participants/pat-8`, { id: 'pat-8', name: 'Efosa', joinedAt: Date.now() });

  const framesReceived = () =>
    peer.evaluate(async (connection) => {
      let frames = 0;
      (await connection.getStats()).forEach(({ type, framesDecoded = 0 }) => {
        if (type === 'inbound-rtp') frames += framesDecoded;
      });
      return frames;
    });
  return { framesReceived };
}

const recordCaptures = (page: Page) =>
  page.addInitScript(() => {
    const tracks: MediaStreamTrack[] = [];
    const capture = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
    navigator.mediaDevices.getUserMedia = async (wanted) => {
      const stream = await capture(wanted);
      tracks.push(...stream.getTracks());
      return stream;
    };
    Object.assign(window, { tracks });
  });

const liveTracks = (page: Page) =>
  page.evaluate(() => {
    const tracks: MediaStreamTrack[] = Reflect.get(window, 'tracks');
    return tracks.filter(({ readyState }) => readyState === 'live').map(({ kind }) => kind);
  });

const framesOf = (page: Page, label: string) =>
  page.getByLabel(label).evaluate((video: HTMLVideoElement) => video.getVideoPlaybackQuality().totalVideoFrames);

async function expectMoving(count: () => Promise<number>): Promise<void> {
  const before = await count();
  await expect.poll(count).toBeGreaterThan(before + 2);
}
