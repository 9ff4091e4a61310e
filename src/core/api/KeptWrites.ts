import { fieldsOf, listOf, text } from '@/core/base/readers';
import { storedText } from '@/core/base/stored';
import { secureStorage } from '@/platform/secureStorage';
import { deviceStorage } from '@/platform/storage';
import type { QueuedAction } from './queuedAction';

/** Both fail when the device does: a list that could not be read is not an empty one. */
export interface QueueStore {
  load: () => Promise<QueuedAction[]>;
  save: (actions: QueuedAction[]) => Promise<void>;
}

/**
 * Everybody's unsent writes, oldest first, and their copy on the device. Each saving reads that copy first and takes
 * over what has changed in it, so that it neither wipes a former run's writes or another browser tab's, nor brings back
 * those that the other tab has sent or given up.
 */
export class KeptWrites {
  actions: QueuedAction[] = [];
  /** Whether the device held all of the list after the last try. */
  isKept = false;
  /** What the device is known to hold: one of these that is missing from the list was removed here. */
  private seen = new Set<string>();
  /** Made here. Two tabs that save at once can lose one of these, so each is put back once: its key makes that safe. */
  private readonly made = new Set<string>();
  /** Supervisors' PINs that have yet to reach the secure store. */
  private readonly newPins = new Map<string, unknown>();
  /** Tube photos that have yet to reach an item of their own: in the list, a few would make all of it unreadable. */
  private readonly newPhotos = new Map<string, string>();
  private saving = Promise.resolve();

  constructor(private readonly store = deviceStore) {}

  add(action: QueuedAction, pin: unknown, photo?: string): void {
    this.actions.push(action);
    this.made.add(nameOf(action));
    if (photo) this.newPhotos.set(nameOf(action), photo);
    if (pin !== undefined) this.newPins.set(nameOf(action), pin);
  }

  remove(isGone: (action: QueuedAction) => boolean): void {
    for (const name of this.actions.filter(isGone).map(nameOf)) {
      this.made.delete(name);
      this.newPins.delete(name);
      this.newPhotos.delete(name);
    }
    this.actions = this.actions.filter((action) => !isGone(action));
  }

  /** Whether this write would outlive the app. */
  holds = (action: QueuedAction): boolean => this.seen.has(nameOf(action)) && !this.newPins.has(nameOf(action));

  async pinOf(action: QueuedAction): Promise<unknown> {
    const kept = this.newPins.get(nameOf(action));
    if (kept !== undefined) return kept;
    return secureStorage
      .get(pinKey(action))
      .then((pin) => (pin ? JSON.parse(pin) : undefined))
      .catch(() => undefined);
  }

  photoOf = async (action: QueuedAction): Promise<string | undefined> =>
    this.newPhotos.get(nameOf(action)) ?? storedPhoto(action).get();

  /** Makes list and device agree, one try after the other; never fails. */
  keep(): Promise<void> {
    this.saving = this.saving
      .then(() => this.reconcile())
      .then(
        () => void (this.isKept = true),
        () => void (this.isKept = false),
      );
    return this.saving;
  }

  private async reconcile(): Promise<void> {
    const stored = await this.store.load();
    this.forgetRemovedElsewhere(new Set(stored.map(nameOf)));
    const held = new Map(this.actions.map((action) => [nameOf(action), action]));
    const removed = stored.filter((action) => this.seen.has(nameOf(action)) && !held.has(nameOf(action)));
    const staying = stored.filter((action) => !removed.includes(action));
    this.actions = [...new Set([...staying.map((action) => held.get(nameOf(action)) ?? action), ...this.actions])];
    this.seen = new Set(stored.map(nameOf));

    // A PIN is stored after its write and removed before it: wherever the app ends, none is left behind.
    await Promise.allSettled(removed.map((action) => secureStorage.remove(pinKey(action))));
    await Promise.all(removed.map((action) => storedPhoto(action).remove()));
    const saved = this.actions.map((action) => ({ ...action }));
    if (JSON.stringify(saved) !== JSON.stringify(stored)) await this.store.save(saved);
    this.seen = new Set(saved.map(nameOf));
    for (const action of saved.filter((one) => this.newPins.has(nameOf(one)))) {
      await secureStorage.set(pinKey(action), JSON.stringify(this.newPins.get(nameOf(action))));
      this.newPins.delete(nameOf(action));
    }
    // A device without room for the photo still keeps the specimen; the photo then lasts as long as the app runs.
    for (const action of saved.filter((one) => this.newPhotos.has(nameOf(one)))) {
      await storedPhoto(action).set(this.newPhotos.get(nameOf(action)));
      if (await storedPhoto(action).get()) this.newPhotos.delete(nameOf(action));
    }
  }

  private forgetRemovedElsewhere(stored: Set<string>): void {
    const missing = this.actions.filter((action) => this.seen.has(nameOf(action)) && !stored.has(nameOf(action)));
    const gone = missing.filter((action) => action.permanent || !this.made.has(nameOf(action)));
    for (const action of missing) this.made.delete(nameOf(action));
    this.remove((action) => gone.includes(action));
  }
}

const nameOf = ({ idempotencyKey, createdAt }: QueuedAction) => `${idempotencyKey} ${createdAt}`;
const pinKey = ({ idempotencyKey }: QueuedAction) => `quenmara.syncQueue.pin.${idempotencyKey}`;
const storedPhoto = ({ idempotencyKey }: QueuedAction) => storedText(`quenmara.syncQueue.photo.${idempotencyKey}`);

const LIST_KEY = 'quenmara.syncQueue';

const deviceStore: QueueStore = {
  load: async () =>
    readList(await deviceStorage.get(LIST_KEY)).map((action) => ({
      ...action,
      environment: action.environment ?? 'live',
      // The app ended while it was being sent: whether it arrived, its key will tell.
      status: action.status === 'syncing' ? 'pending' : action.status,
    })),
  save: (actions) => deviceStorage.set(LIST_KEY, JSON.stringify(actions)),
};

/** A text that is no list holds nothing that could be saved from it. */
function readList(stored: string | null): QueuedAction[] {
  try {
    return listOf(JSON.parse(stored ?? '')).filter(isQueuedAction);
  } catch {
    return [];
  }
}

function isQueuedAction(stored: unknown): stored is QueuedAction {
  const { idempotencyKey, endpoint } = fieldsOf(stored);
  return text(idempotencyKey) !== undefined && text(endpoint) !== undefined;
}
