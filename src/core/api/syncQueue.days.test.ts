/** Random days of a tablet that two people share. The seeds are fixed: a day that fails does so every time. */
import { ApiError } from './errors';
import type { QueueStore } from './KeptWrites';
import { type QueuedAction, SyncQueueEngine } from './syncQueue';

const PLACES = ['ada', 'bisi'].flatMap((owner) =>
  (['live', 'sandbox'] as const).flatMap((environment) =>
    ['hospital', 'clinic'].map((facility) => [owner, environment, facility] as const),
  ),
);

interface Write {
  key: string;
  /** Who, where, and to which path. */
  line: string;
}

async function liveOneDay(seed: number) {
  const random = () => (seed = (seed * 48_271) % 2_147_483_647) / 2_147_483_647;
  const pick = <One>(all: readonly One[]) => all[Math.floor(random() * all.length)] as One;
  const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));
  const saved: Write[] = [];
  const received: Write[] = [];
  let place = pick(PLACES);
  let network = 'good';
  let device = '[]';

  /** The server knows of a write's author only who is signed in as it leaves. */
  async function send(key: string, endpoint: string): Promise<void> {
    const line = `${place} ${endpoint}`;
    const [now, luck] = [network, random()];
    const arrives = now === 'good' || (now === 'weak' && luck < 0.6);
    if (arrives && !received.some((write) => write.key === key)) received.push({ key, line });
    await wait(random() * 3_000);
    if (now !== 'good' && !(arrives && luck < 0.3)) throw new ApiError(now === 'down' ? 503 : 0, 'No answer');
  }

  function startApp() {
    const app = { isKilled: false };
    const whileAlive = async <Result>(run: () => Result | Promise<Result>): Promise<Result> =>
      app.isKilled ? new Promise<never>(() => {}) : run();
    const store: QueueStore = {
      load: () =>
        whileAlive(() => (JSON.parse(device) as QueuedAction[]).map((one) => ({ ...one, status: 'pending' }))),
      save: (actions) => whileAlive(() => void (device = JSON.stringify(actions))),
    };
    const queue = new SyncQueueEngine(store, (one) => whileAlive(() => send(one.idempotencyKey, one.endpoint)));
    void queue.setOwner(...place);
    void queue.start();
    return Object.assign(app, { queue });
  }
  let app = startApp();
  const moveTo = (next: typeof place) => {
    place = next;
    void app.queue.setOwner(...place);
  };

  const busy = new Set<string>();
  function write(key: string): void {
    const endpoint = pick(['/bed-1', '/bed-2']);
    const line = `${place} ${endpoint}`;
    // Its button is busy until a write is saved.
    if (busy.has(line)) return;
    busy.add(line);
    const request = { type: 'vitals', method: 'POST', endpoint, label: '', prefix: '', idempotencyKey: key } as const;
    const saving =
      random() < 0.5 ? app.queue.enqueue(request) : app.queue.sendOrQueue(request, () => send(key, endpoint));
    const writer = app;
    void saving.then(() => {
      if (writer.isKilled) return;
      saved.push({ key, line });
      busy.delete(line);
    });
  }

  for (let step = 0; step < 60; step += 1) {
    const luck = random();
    if (luck < 0.55) write(`write-${step}`);
    else if (luck < 0.75) network = pick(['good', 'weak', 'dead', 'down']);
    else if (luck < 0.9) moveTo(pick(PLACES));
    else if (luck < 0.95) jest.setSystemTime(Date.now() - 3_600_000);
    else {
      app.isKilled = true;
      app.queue.stop();
      busy.clear();
      app = startApp();
    }
    await jest.advanceTimersByTimeAsync(pick([0, 100, 2_000, 400_000]));
  }
  network = 'good';
  for (const next of PLACES) {
    moveTo(next);
    await jest.advanceTimersByTimeAsync(600_000);
  }
  app.queue.stop();
  return { saved, received: received.filter(({ key }) => saved.some((one) => one.key === key)) };
}

test('every write that was called saved arrives: under its author, at its facility, in its order', async () => {
  jest.useFakeTimers();
  const byLine = (writes: Write[]) => [...writes].sort((one, other) => one.line.localeCompare(other.line));
  for (let day = 1; day <= Number(process.env.DAYS ?? 40); day += 1) {
    const { saved, received } = await liveOneDay(day * 7_919);
    expect(saved.length).toBeGreaterThan(5);
    expect({ day, writes: byLine(received) }).toEqual({ day, writes: byLine(saved) });
  }
});
