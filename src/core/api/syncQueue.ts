import { text, type Loose } from '@/core/base/readers';
import { apiClient } from './client';
import { Emitter } from './emitters';
import { ApiError, getErrorMessage, hasStatus, isRefusal } from './errors';
import { newIdempotencyKey } from './idempotency';
import { KeptWrites, type QueueStore } from './KeptWrites';
import { CLASH, hasClashed, isRefusedForGood, isSameAuthor, type Author, type QueuedAction } from './queuedAction';

export type { QueuedAction };

export interface EnqueueRequest extends Pick<QueuedAction, 'type' | 'method' | 'endpoint' | 'label' | 'clash'> {
  payload?: object;
  meta?: object;
  /** The purpose that a fresh key is named after. */
  prefix: string;
  idempotencyKey?: string | null;
  /** It concerns the person alone, and may go out wherever they work by then. */
  anyFacility?: boolean;
}

export interface SyncQueueState {
  /** Waiting or being sent. */
  pending: number;
  /** Those of the pending that wait until their owner works at their facility, in their role, again. */
  elsewhere: number;
  failed: number;
  syncing: boolean;
  online: boolean;
  actions: QueuedAction[];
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

/** From here on a write is shown as failed, and tried every five minutes. */
export const MAX_ATTEMPTS = 8;
const LONGEST_WAIT_MS = 300_000;
/** Others wait behind a write that nobody answers, and its key allows for a second try. */
const SEND_LIMIT_MS = 30_000;

const NOT_STORED =
  'Not saved yet: this device could not store it. Keep the app open, and it is sent as soon as the server can be reached.';

/** A supervisor's PIN: kept in the secure store, never in the list. */
const PIN = 'statOverridePin';

/** Doubles from 2 seconds with each failed attempt, up to 5 minutes. */
export const backoffDelay = (attempts: number): number =>
  Math.min(2_000 * 2 ** Math.max(attempts - 1, 0), LONGEST_WAIT_MS);

/**
 * The writes that outlive a dead network. The device keeps everybody's, but shows only those that the person signed in
 * made in this environment, and sends only those of the facility and role in which they work.
 */
export class SyncQueueEngine {
  private readonly kept: KeptWrites;
  private readonly changes = new Emitter<[SyncQueueState]>();
  private online = true;
  private author: Author = { environment: 'live', facilityId: null };
  /** The roles that the author has at their facility, once they are known. */
  private roles?: readonly string[];
  /** The pass under way. One that is no longer the current one sends nothing more. */
  private pass?: object;
  private passing = Promise.resolve();
  private timer?: ReturnType<typeof setTimeout>;
  private stopListening?: () => void;

  constructor(
    store?: QueueStore,
    private readonly sender: (action: QueuedAction) => Promise<void> = defaultSender,
  ) {
    this.kept = new KeptWrites(store);
  }

  getState(): SyncQueueState {
    const actions = this.own();
    const waiting = actions.filter(({ status }) => status !== 'failed');
    return {
      pending: waiting.length,
      elsewhere: waiting.filter((action) => !this.isHere(action)).length,
      failed: actions.length - waiting.length,
      syncing: Boolean(this.pass),
      online: this.online,
      actions,
    };
  }

  subscribe(listener: (state: SyncQueueState) => void): () => void {
    const remove = this.changes.on(listener);
    listener(this.getState());
    return remove;
  }

  /**
   * Yields the write as soon as the device has kept it; one whose key is already queued is not queued again. One that
   * the device can't keep is sent all the same, and the call fails unless the server has it at the first try.
   */
  enqueue(request: EnqueueRequest): Promise<QueuedAction> {
    return this.add(request, this.author);
  }

  /**
   * Tries a write at once, and queues it under the same key when that fails without a refusal (or as `isQueued` says).
   * It belongs to who was signed in at the start, whoever is by the end.
   */
  async sendOrQueue<Answer>(
    request: EnqueueRequest,
    send: (options: { idempotencyKey: string; limit: number }) => Promise<Answer>,
    isQueued = (failure: unknown) => !isRefusal(failure),
  ): Promise<{ queued: false; answer: Answer } | { queued: true }> {
    const { author } = this;
    const idempotencyKey = request.idempotencyKey ?? newIdempotencyKey(request.prefix);
    if (!this.lineOf({ ...stampOf(request, author), endpoint: request.endpoint }).length) {
      try {
        return { queued: false, answer: await send({ idempotencyKey, limit: SEND_LIMIT_MS }) };
      } catch (failure) {
        if (!isQueued(failure)) throw failure;
      }
    }
    await this.add({ ...request, idempotencyKey }, author);
    return { queued: true };
  }

  /**
   * Whose writes go out, and where: null when nobody is signed in, absent while somebody is whom the server has yet to
   * name. What that person has queued by then becomes theirs with the name.
   */
  async setOwner(
    ownerUserId: Author['ownerUserId'],
    environment = this.author.environment,
    facilityId: string | null = null,
    role?: string,
  ): Promise<void> {
    const author = { ownerUserId, environment, facilityId, role };
    if (isSameAuthor(author, this.author)) return;
    // A write that is still on its first try is named through the record that it holds.
    if (this.author.ownerUserId === undefined) Object.assign(this.author, { ownerUserId, facilityId });
    if (ownerUserId !== this.author.ownerUserId || facilityId !== this.author.facilityId) this.roles = undefined;
    this.author = author;
    this.endPass();
    await this.load();
    const unnamed = this.kept.actions.filter((action) => action.ownerUserId === undefined);
    for (const action of unnamed) Object.assign(action, { ownerUserId }, action.facilityId === null && { facilityId });
    if (unnamed.length) await this.persist();
    if (this.stopListening) this.resume(isWorthAnotherSession);
  }

  /** Tells in which roles the author can work where they are: what was written in a lost one waits for it no longer. */
  setRoles(roles: readonly string[]): void {
    this.roles = roles;
    this.emit();
    this.resume();
  }

  setOnline(online: boolean): void {
    this.online = online;
    this.emit();
    if (online) this.resume();
  }

  async start(): Promise<void> {
    if (this.stopListening) return;
    this.stopListening = apiClient.onGateCleared(() => this.resume());
    await this.persist();
    this.resume(isWorthAnotherSession);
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
    failed.forEach(startOver);
    await this.persist();
    void this.flush();
  }

  /** Gives up the signed-in person's writes. */
  async clear(): Promise<void> {
    if (this.author.ownerUserId) await this.removeOwned(this.author.ownerUserId);
  }

  /** Gives up what this person has not sent, or some of it, whoever is signed in. */
  async removeOwned(userId: string, isWanted = (_action: QueuedAction) => true): Promise<void> {
    await this.load();
    await this.drop((action) => action.ownerUserId === userId && isWanted(action));
  }

  /** Sends what is due, one write after the other in the order in which they were made. */
  async flush(): Promise<void> {
    if (this.pass) return this.passing;
    if (!this.online || apiClient.isGateLatched()) return;
    this.pass = {};
    this.passing = this.sendDue(this.pass);
    this.emit();
    return this.passing;
  }

  /** The same without waiting for the next try to be due: the person asks for it, or leaves where it can be sent from. */
  sendNow(): Promise<void> {
    this.online = true;
    for (const action of this.own()) if (!action.permanent) action.nextAttemptAt = Date.now();
    return this.flush();
  }

  private async sendDue(pass: object): Promise<void> {
    const tried = new Set<QueuedAction>();
    const next = () => this.firstInLine().find((action) => !tried.has(action) && waitOf(action) === 0);
    // Another browser tab may have sent some of them, or been closed with writes of its own.
    await this.persist();
    for (let action = this.online ? next() : undefined; action && this.pass === pass; action = next()) {
      tried.add(action);
      const [pin, photo] = await Promise.all([this.kept.pinOf(action), this.kept.photoOf(action)]);
      // Checked right before each write: by now another person may be signed in, or the write given up.
      if (this.pass === pass && this.kept.actions.includes(action))
        await this.send(action, whole(action, pin, photo), pass);
    }
    if (this.pass === pass) this.endPass();
    this.scheduleNext();
  }

  private async send(action: QueuedAction, ready: QueuedAction, pass: object): Promise<void> {
    action.status = 'syncing';
    this.emit();
    try {
      await this.sender(ready);
    } catch (failure) {
      // After a sign-out or behind a gate the write waits as it is: the failure says nothing about it.
      if (this.pass !== pass) return;
      if (apiClient.isGateLatched()) return this.endPass();
      this.note(action, failure);
      return this.persist();
    }
    // Sent is sent, also when the pass has ended meanwhile.
    await this.drop((one) => one === action);
  }

  private note(action: QueuedAction, failure: unknown): void {
    action.attempts += 1;
    action.lastError = getErrorMessage(failure);
    if (failure instanceof TerminalError) {
      Object.assign(action, { status: 'failed', lastErrorCode: failure.code, permanent: true });
    } else {
      action.status = action.attempts < MAX_ATTEMPTS ? 'pending' : 'failed';
      // While the server is merely away, a gateway says so, or nobody does.
      if (action.status === 'failed' && hasStatus(failure, 500)) action.isStuck = true;
      action.nextAttemptAt = Date.now() + pauseAfter(action);
      if (!(failure instanceof ApiError)) this.online = false;
    }
  }

  private async add(request: EnqueueRequest, author: Author): Promise<QueuedAction> {
    await this.load();
    const { action: made, pin, photo } = actionOf(request, author);
    // A person who was told "not saved yet" may well press again.
    const isRepeat = (other: QueuedAction) => !this.kept.holds(other) && contentOf(other) === contentOf(made);
    const action =
      this.kept.actions.find(
        (other) => isSameAuthor(other, made) && (other.idempotencyKey === made.idempotencyKey || isRepeat(other)),
      ) ?? made;
    // What it would wait behind gets another chance: the licence may have been put right since.
    for (const earlier of this.lineOf(action)) if (earlier.status === 'failed') startOver(earlier);
    if (action === made) this.kept.add(action, pin, photo);
    await this.persist();
    const sent = this.flush();
    if (this.kept.holds(action)) return action;

    await sent;
    if (action.permanent) {
      await this.drop((one) => one === action);
      throw new TerminalError(action.lastError ?? '', action.lastErrorCode);
    }
    if (this.kept.actions.includes(action) && !this.kept.holds(action)) throw new Error(NOT_STORED);
    return action;
  }

  private own(): QueuedAction[] {
    const { ownerUserId, environment } = this.author;
    if (!ownerUserId) return [];
    return this.kept.actions.filter((one) => one.ownerUserId === ownerUserId && one.environment === environment);
  }

  /** One author's unsent writes to one path. They carry no time, so the server must get them in this order. */
  private lineOf(write: Author & { endpoint: string }): QueuedAction[] {
    return this.kept.actions.filter(
      (other) =>
        other.endpoint === write.endpoint && isSameAuthor(other, write) && !isRefusedForGood(other) && !other.isStuck,
    );
  }

  /** What may go out from here as soon as it is due. */
  private firstInLine(): QueuedAction[] {
    return this.own().filter((action) => this.isHere(action) && !action.permanent && this.lineOf(action)[0] === action);
  }

  private isHere = ({ facilityId, role }: Author) =>
    (facilityId === undefined || facilityId === this.author.facilityId) &&
    (role === undefined || role === this.author.role || this.roles?.includes(role) === false);

  /** Reads the device until that has worked. */
  private async load(): Promise<void> {
    if (!this.kept.isKept) await this.persist();
  }

  private async drop(isGone: (action: QueuedAction) => boolean): Promise<void> {
    this.kept.remove(isGone);
    await this.persist();
  }

  async persist(): Promise<void> {
    this.emit();
    await this.kept.keep();
    this.emit();
  }

  emit(): void {
    this.changes.emit(this.getState());
  }

  private endPass(): void {
    this.pass = undefined;
    for (const action of this.kept.actions) if (action.status === 'syncing') action.status = 'pending';
    this.emit();
  }

  /** What failed only because no answer came gets another chance by itself. */
  private resume(isWanted = ({ permanent, isStuck }: QueuedAction) => !permanent && !isStuck): void {
    void this.retryFailed(isWanted);
    void this.flush();
    this.scheduleNext();
  }

  /** The timer tries whatever the network is said to be: the word that it is back may never come. */
  scheduleNext(): void {
    clearTimeout(this.timer);
    const waits = [...this.firstInLine().map(waitOf), ...(this.kept.isKept ? [] : [SEND_LIMIT_MS])];
    if (!this.stopListening || !waits.length) return;
    this.timer = setTimeout(
      () => {
        this.online = true;
        void this.flush();
      },
      Math.max(Math.min(...waits), 1_000),
    );
  }
}

function actionOf(request: EnqueueRequest, author: Author): { action: QueuedAction; pin: unknown; photo?: string } {
  const { type, method, endpoint, label, meta, clash } = request;
  const { [PIN]: pin, tubePhotoUrl, tubePhotoDataUrl, ...payload }: Loose = { ...request.payload };
  const now = Date.now();
  const action: QueuedAction = {
    ...stampOf(request, author),
    idempotencyKey: request.idempotencyKey ?? newIdempotencyKey(request.prefix),
    type,
    method,
    endpoint,
    label,
    ...(request.payload && { payload }),
    ...(meta && { meta: { ...meta } }),
    ...(clash && { clash }),
    createdAt: now,
    attempts: 0,
    nextAttemptAt: now,
    status: 'pending',
  };
  return { action, pin, photo: text(tubePhotoDataUrl, tubePhotoUrl) };
}

/** The write with what is kept apart from it. The server takes a tube's photo under two names. */
function whole(action: QueuedAction, pin: unknown, photo?: string): QueuedAction {
  if (pin === undefined && !photo) return action;
  const photos = photo ? { tubePhotoUrl: photo, tubePhotoDataUrl: photo } : {};
  return { ...action, payload: { ...action.payload, ...photos, ...(pin !== undefined && { [PIN]: pin }) } };
}

const stampOf = ({ anyFacility }: EnqueueRequest, author: Author): Author =>
  anyFacility ? { ...author, facilityId: undefined, role: undefined } : author;

const contentOf = ({ endpoint, payload }: QueuedAction) => JSON.stringify([endpoint, payload]);

const isWorthAnotherSession = (action: QueuedAction) => !isRefusedForGood(action);

function startOver(action: QueuedAction): void {
  if (hasClashed(action)) delete action.clash;
  Object.assign(action, { status: 'pending', attempts: 0, nextAttemptAt: Date.now() });
  delete action.lastError;
  delete action.lastErrorCode;
  delete action.permanent;
  delete action.isStuck;
}

function pauseAfter({ attempts }: QueuedAction): number {
  if (attempts >= MAX_ATTEMPTS) return LONGEST_WAIT_MS;
  return attempts ? backoffDelay(attempts) : 0;
}

/** How long until its next try. Longer than its whole pause means that the clock was set back. */
function waitOf(action: QueuedAction): number {
  const wait = action.nextAttemptAt - Date.now();
  return wait > 0 && wait <= pauseAfter(action) ? wait : 0;
}

/** Completes when the server has the write; a refusal that would be repeated is a `TerminalError`. */
export async function defaultSender(action: QueuedAction): Promise<void> {
  const { method, endpoint, payload, environment, idempotencyKey, clash } = action;
  const body = { ...payload, idempotencyKey };
  try {
    await apiClient.request(endpoint, { method, body, environment, idempotencyKey, hold: false, limit: SEND_LIMIT_MS });
  } catch (failure) {
    if (isHeldAlready(failure)) {
      if (clash && !SAME_WRITE.test(failure.code ?? '')) throw new TerminalError(clash, CLASH);
      return;
    }
    // Without a status of its own, a no may pass.
    const isFinal = isRefusal(failure) && failure.status >= 400;
    throw isFinal ? new TerminalError(failure.message, failure.code) : failure;
  }
}

/** A 409 says that the server has a write with this key, unless its code blames an outdated version of the record. */
const isHeldAlready = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && failure.status === 409 && !/VERSION|STALE/i.test(failure.code ?? '');

const SAME_WRITE = /IDEMPOTEN|DUPLICATE/i;

export const syncQueue = new SyncQueueEngine();
