import { fieldsOf, isRecord, listOf, text, type Loose } from '@/core/base/readers';
import { storedRecord } from '@/core/base/stored';
import { apiClient, type ApiRequestOptions, type EnvironmentMode } from './client';
import { Emitter } from './emitters';
import { ApiError, getErrorMessage, isRefusal } from './errors';
import { newIdempotencyKey } from './idempotency';

/** A write that waits on the device until the server has it. */
export interface QueuedAction {
  /** Absent until the session names its user, null when it ended without doing so. */
  ownerUserId?: string | null;
  environment: EnvironmentMode;
  /** Sent with every attempt, so that the server takes the write once. */
  idempotencyKey: string;
  type: string;
  method: ApiRequestOptions['method'];
  endpoint: string;
  payload?: Loose;
  /** Times are in epoch milliseconds. */
  createdAt: number;
  attempts: number;
  nextAttemptAt: number;
  status: 'pending' | 'syncing' | 'failed';
  label: string;
  /** The caller's own notes, never sent. */
  meta?: Loose;
  lastError?: string;
  lastErrorCode?: string;
  /** Refused, rather than given up after too many attempts. */
  permanent?: boolean;
}

export interface EnqueueRequest extends Pick<QueuedAction, 'type' | 'method' | 'endpoint' | 'label'> {
  payload?: object;
  meta?: object;
  /** The purpose that a fresh key is named after. */
  prefix: string;
  idempotencyKey?: string | null;
}

export interface SyncQueueState {
  /** Waiting or being sent. */
  pending: number;
  failed: number;
  syncing: boolean;
  online: boolean;
  actions: QueuedAction[];
}

export interface QueueStore {
  load: () => Promise<QueuedAction[]>;
  save: (actions: QueuedAction[]) => Promise<void>;
}

/** Thrown by a sender for a write that must not be tried again. */
export class TerminalError extends Error {
  override name = 'TerminalError';

  constructor(
    message: string,
    readonly code?: string,
  ) {
    super(message);
  }
}

export const MAX_ATTEMPTS = 8;
/** Others wait behind a write that nobody answers, and its key allows for a second try. */
const SEND_LIMIT_MS = 30_000;

/** Doubles from 2 seconds with each failed attempt, up to 5 minutes. */
export const backoffDelay = (attempts: number): number => Math.min(2_000 * 2 ** Math.max(attempts - 1, 0), 300_000);

/**
 * The writes that outlive a dead network. The device keeps everybody's, but shows and sends only those that the person
 * signed in made, in the environment they are in.
 */
export class SyncQueueEngine {
  private actions: QueuedAction[] = [];
  private readonly changes = new Emitter<[SyncQueueState]>();
  private online = true;
  private owner?: string | null;
  private environment: EnvironmentMode = 'live';
  /** The pass under way. One that is no longer the current one sends nothing more. */
  private pass?: object;
  private loading?: Promise<void>;
  private timer?: ReturnType<typeof setTimeout>;
  private stopListening?: () => void;

  constructor(
    private readonly store: QueueStore = deviceStore,
    private readonly sender: (action: QueuedAction) => Promise<void> = defaultSender,
  ) {}

  getState(): SyncQueueState {
    const actions = this.own();
    const failed = actions.filter(({ status }) => status === 'failed').length;
    return { pending: actions.length - failed, failed, syncing: Boolean(this.pass), online: this.online, actions };
  }

  subscribe(listener: (state: SyncQueueState) => void): () => void {
    const remove = this.changes.on(listener);
    listener(this.getState());
    return remove;
  }

  /** Yields the write as soon as the device has kept it; one whose key is already queued is not queued again. */
  async enqueue(request: EnqueueRequest): Promise<QueuedAction> {
    const { owner: ownerUserId, environment } = this;
    const idempotencyKey = request.idempotencyKey ?? newIdempotencyKey(request.prefix);
    const { [PIN]: pin, ...payload }: Loose = { ...request.payload };
    if (pin !== undefined) await pinOf(idempotencyKey).set(pin);
    await this.load();

    const queued = this.actions.find(
      (action) =>
        action.idempotencyKey === idempotencyKey &&
        action.ownerUserId === ownerUserId &&
        action.environment === environment,
    );
    if (queued) return queued;

    const { type, method, endpoint, label, meta } = request;
    const now = Date.now();
    const action: QueuedAction = {
      ownerUserId,
      environment,
      idempotencyKey,
      type,
      method,
      endpoint,
      label,
      ...(request.payload && { payload }),
      ...(meta && { meta: { ...meta } }),
      createdAt: now,
      attempts: 0,
      nextAttemptAt: now,
      status: 'pending',
    };
    this.actions.push(action);
    await this.keep();
    void this.flush();
    return action;
  }

  /**
   * Whose writes go out, and in which environment: null when nobody is signed in, absent while somebody is whom the
   * server has yet to name. What that person has queued by then becomes theirs with the name.
   */
  async setOwner(owner: string | null | undefined, environment = this.environment): Promise<void> {
    if (owner === this.owner && environment === this.environment) return;
    this.owner = owner;
    this.environment = environment;
    this.endPass();
    await this.load();
    const unnamed = this.actions.filter(({ ownerUserId }) => ownerUserId === undefined);
    for (const action of unnamed) action.ownerUserId = owner;
    if (unnamed.length) await this.keep();
    if (this.stopListening) this.resume();
  }

  setOnline(online: boolean): void {
    this.online = online;
    this.tell();
    if (online) this.resume();
  }

  async start(): Promise<void> {
    if (this.stopListening) return;
    this.stopListening = apiClient.onGateCleared(() => this.resume());
    await this.load();
    this.tell();
    this.resume();
  }

  /** A pass under way runs to its end, unless its owner has gone. */
  stop(): void {
    this.stopListening?.();
    this.stopListening = undefined;
    clearTimeout(this.timer);
  }

  async retryFailed(isWanted = (_action: QueuedAction) => true): Promise<void> {
    const failed = this.own().filter((action) => action.status === 'failed' && isWanted(action));
    if (!failed.length) return;
    for (const action of failed) {
      Object.assign(action, { status: 'pending', attempts: 0, nextAttemptAt: Date.now() });
      delete action.lastError;
      delete action.lastErrorCode;
      delete action.permanent;
    }
    await this.keep();
    void this.flush();
  }

  /** Gives up the signed-in person's writes. */
  async clear(): Promise<void> {
    if (this.owner) await this.removeOwned(this.owner);
  }

  /** Gives up what this person has not sent, whoever is signed in. */
  async removeOwned(userId: string): Promise<void> {
    await this.load();
    await this.drop(({ ownerUserId }) => ownerUserId === userId);
  }

  /** Sends what is due, one write after the other in the order in which they were made. */
  async flush(): Promise<void> {
    if (this.pass || !this.online || apiClient.isGateLatched()) return;
    const pass = {};
    this.pass = pass;
    this.tell();
    try {
      await this.load();
      const startedAt = Date.now();
      const due = this.own().filter(({ status, nextAttemptAt }) => status === 'pending' && nextAttemptAt <= startedAt);
      for (const action of due) {
        const ready = await withPin(action);
        // Checked right before each write: by now another person may be signed in, or the write given up.
        if (this.pass !== pass) return;
        if (this.actions.includes(action)) await this.send(action, ready, pass);
      }
    } finally {
      if (this.pass === pass) this.endPass();
      this.scheduleNext();
    }
  }

  private async send(action: QueuedAction, ready: QueuedAction, pass: object): Promise<void> {
    action.status = 'syncing';
    this.tell();
    try {
      await this.sender(ready);
    } catch (failure) {
      // After a sign-out or behind a gate the write waits as it is: the failure says nothing about it.
      if (this.pass !== pass) return;
      if (apiClient.isGateLatched()) return this.endPass();
      this.note(action, failure);
      return this.keep();
    }
    // Sent is sent, also when the pass has ended meanwhile.
    await this.drop((one) => one === action);
  }

  private note(action: QueuedAction, failure: unknown): void {
    const isRefused = failure instanceof TerminalError;
    action.attempts += 1;
    action.lastError = getErrorMessage(failure);
    if (isRefused || action.attempts >= MAX_ATTEMPTS) {
      action.status = 'failed';
      if (isRefused) Object.assign(action, { lastErrorCode: failure.code, permanent: true });
    } else {
      action.status = 'pending';
      action.nextAttemptAt = Date.now() + backoffDelay(action.attempts);
      if (!(failure instanceof ApiError)) this.online = false;
    }
  }

  private own(): QueuedAction[] {
    const { owner, environment } = this;
    return owner
      ? this.actions.filter((action) => action.ownerUserId === owner && action.environment === environment)
      : [];
  }

  /** The device is read once, before anything touches the list: what is saved never misses what was there. */
  private load(): Promise<void> {
    return (this.loading ??= this.store.load().then(
      (stored) => void (this.actions = stored),
      () => {},
    ));
  }

  private async drop(isGone: (action: QueuedAction) => boolean): Promise<void> {
    const gone = this.actions.filter(isGone);
    this.actions = this.actions.filter((action) => !gone.includes(action));
    await Promise.all([this.keep(), ...gone.map(({ idempotencyKey }) => pinOf(idempotencyKey).remove())]);
  }

  private async keep(): Promise<void> {
    this.tell();
    await this.store.save(this.actions).catch(() => {});
  }

  private tell(): void {
    this.changes.emit(this.getState());
  }

  private endPass(): void {
    this.pass = undefined;
    for (const action of this.actions) if (action.status === 'syncing') action.status = 'pending';
    this.tell();
  }

  private resume(): void {
    // What was given up only because no answer came gets another chance by itself.
    void this.retryFailed(({ permanent }) => !permanent);
    void this.flush();
    this.scheduleNext();
  }

  /** The timer tries whatever the network is said to be: the word that it is back may never come. */
  private scheduleNext(): void {
    clearTimeout(this.timer);
    const waiting = this.own().filter(({ status }) => status === 'pending');
    if (!this.stopListening || !waiting.length) return;
    const nextAt = Math.min(...waiting.map(({ nextAttemptAt }) => nextAttemptAt));
    this.timer = setTimeout(
      () => {
        this.online = true;
        void this.flush();
      },
      Math.max(nextAt - Date.now(), 1_000),
    );
  }
}

/** Completes when the server has the write; a refusal that would be repeated is a `TerminalError`. */
export async function defaultSender(action: QueuedAction): Promise<void> {
  const { method, endpoint, payload, environment, idempotencyKey } = action;
  const body = { ...payload, idempotencyKey };
  try {
    await apiClient.request(endpoint, {
      ...{ method, body, environment, idempotencyKey, hold: false },
      limit: SEND_LIMIT_MS,
    });
  } catch (failure) {
    // The server already holds a write with this key.
    if (failure instanceof ApiError && failure.status === 409) return;
    throw isRefusal(failure) ? new TerminalError(failure.message, failure.code) : failure;
  }
}

/** A supervisor's PIN: kept in the secure store, never in the list. */
const PIN = 'statOverridePin';
const pinOf = (idempotencyKey: string) =>
  storedRecord<unknown>(`quenmara.syncQueue.pin.${idempotencyKey}`, (pin) => pin, { secure: true });

async function withPin(action: QueuedAction): Promise<QueuedAction> {
  const pin = await pinOf(action.idempotencyKey).get();
  return pin === undefined ? action : { ...action, payload: { ...action.payload, [PIN]: pin } };
}

const storedQueue = storedRecord('quenmara.syncQueue', (stored) => listOf(stored).filter(isQueuedAction));

const deviceStore: QueueStore = {
  load: async () => {
    const actions = (await storedQueue.get()) ?? [];
    // The app ended while these were being sent: whether they arrived, their key will tell.
    return actions.map((action) => (action.status === 'syncing' ? { ...action, status: 'pending' } : action));
  },
  save: (actions) => storedQueue.set(actions),
};

const isQueuedAction = (stored: unknown): stored is QueuedAction => {
  const { idempotencyKey, endpoint } = fieldsOf(stored);
  return isRecord(stored) && text(idempotencyKey) !== undefined && text(endpoint) !== undefined;
};

export const syncQueue = new SyncQueueEngine();
