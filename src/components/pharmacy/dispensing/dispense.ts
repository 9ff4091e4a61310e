import { type PartialDispenseRequest, pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { hasStatus, isRefusal } from '@/core/api/errors';
import { newIdempotencyKey } from '@/core/api/idempotency';
import { path } from '@/core/api/path';
import { isRefusedForGood, type QueuedAction } from '@/core/api/queuedAction';
import { type EnqueueRequest, syncQueue } from '@/core/api/syncQueue';
import { fieldsOf, isRecord, listOf, present } from '@/core/base/readers';
import { useSyncQueue } from '@/core/data/useSyncQueue';
import type { Prescription, PrescriptionLine } from '@/core/rules/clinical/prescription';
import { firstStr, plural } from '@/core/rules/words';
import { Hand } from '@/ui/sending/Hand';
import { keptFor } from '@/ui/sending/useKept';

import { isAwaitingClearance, isUpForReview } from '../status';
import type { Dispense } from './selection';
import { openLinesOf } from './standing';

/** The follow-up prescription that the server made of the unfilled balance. */
export interface RemainderPrescription {
  code: string;
  /** With it the patient claims the remainder at a partner's counter. */
  transferPin?: string;
  pharmacyId?: string;
}

export interface Dispensed {
  queued: boolean;
  remainder?: RemainderPrescription;
}

interface SendOptions {
  /** One that gets no answer may wait on the device: see `mayWait`. */
  mayWait: boolean;
  /** What the quantities were. With others an equal dispense is a new one: the second ten of thirty tablets. */
  from?: PrescriptionLine[];
}

/**
 * Sends a dispense so that it is recorded once. One that gets no answer waits on the device under the same key, if it
 * `mayWait`; else it fails, and keeps its key for the next try, also from another screen.
 */
export async function sendDispense(id: string, dispense: Dispense, { mayWait, from }: SendOptions): Promise<Dispensed> {
  const hand = handOf(id);
  try {
    return await hand.send(
      async (once) => {
        // The queue must know it, too.
        const fresh = await once(dispense, async () => newIdempotencyKey('dispense'));
        const key = waitingKeyOf(id, dispense) ?? fresh;
        if (!mayWait) return send(id, dispense, key);
        const outcome = await syncQueue.sendOrQueue(
          forLater(id, dispense, key),
          ({ limit }) => send(id, dispense, key, limit),
          (failure) => hasStatus(failure, 0),
        );
        return outcome.queued ? outcome : outcome.answer;
      },
      from && openLinesOf(from),
    );
  } catch (failure) {
    if (isRefusal(failure)) hand.empty();
    throw failure;
  }
}

const handOf = (id: string) => keptFor(`dispense ${id}`, () => new Hand());

/** Whether one went out without an answer, wherever it was sent from, and doesn't show so far: it may still arrive. */
export const isUnanswered = ({ id, medications }: Pick<Prescription, 'id' | 'medications'>): boolean =>
  handOf(id).isOpen && !handOf(id).hasMovedOn(openLinesOf(medications));

/** The checks of what is controlled, or not yet cleared, are the server's: without its answer nothing is handed over. */
export const mayWait = (rx: Prescription): boolean =>
  !rx.requiresOtp && !rx.isControlled && !isAwaitingClearance(rx) && !isUpForReview(rx);

/** Whether a dispense of this prescription still waits on the device: what is known of its quantities lacks it. */
export const hasWaitingDispense = (id: string, actions = syncQueue.getState().actions): boolean =>
  actions.some((waiting) => waiting.endpoint.startsWith(endpointOf(id)) && !isRefusedForGood(waiting));

export const DISPENSE_WAITS =
  'A dispense of this prescription is still waiting on this device. Hand nothing more over until it has been sent.';

export const useWaitingDispense = (id: string): boolean => hasWaitingDispense(id, useSyncQueue().actions);

export const withCode = <Kind extends Dispense>(dispense: Kind, otpCode: string): Kind => ({
  ...dispense,
  body: { ...dispense.body, otpCode },
});

export const itemsOf = ({ dispensedItems }: PartialDispenseRequest): string => plural(dispensedItems.length, 'item');

async function send(id: string, dispense: Dispense, key: string, limit?: number): Promise<Dispensed> {
  const { kind, body } = dispense;
  const answer =
    kind === 'partial'
      ? await pharmacyApi.partialDispense(id, body, key, limit)
      : await pharmacyApi.dispense(id, body, key, limit);
  await dropRefusedTwin(id, dispense);
  return { queued: false, remainder: kind === 'partial' ? readRemainder(answer) : undefined };
}

/** What was refused after its wait, and is now done by hand, must not go out once more with "Resume Sync". */
async function dropRefusedTwin(id: string, dispense: Dispense): Promise<void> {
  const { endpoint, payload } = forLater(id, dispense, '');
  const given = givenBy(payload);
  const isTwin = (one: QueuedAction) =>
    isRefusedForGood(one) && one.endpoint === endpoint && givenBy(one.payload) === given;
  const owner = syncQueue.getState().actions.find(isTwin)?.ownerUserId;
  // The dispense stands, whatever becomes of the list of unsent ones.
  if (owner) await syncQueue.removeOwned(owner, isTwin).catch(() => {});
}

/** What a dispense hands over, however it is paid for or explained. */
const givenBy = (payload?: object): string =>
  JSON.stringify(
    listOf(fieldsOf(payload).dispensedItems).map((item) => [fieldsOf(item).name, fieldsOf(item).quantity]),
  );

/** Until a queued dispense has arrived the prescription still looks open, and invites the same one again. */
const waitingKeyOf = (id: string, dispense: Dispense): string | undefined =>
  syncQueue.getState().actions.find((waiting) => {
    const { endpoint, payload } = forLater(id, dispense, waiting.idempotencyKey);
    const isSame = waiting.endpoint === endpoint && JSON.stringify(waiting.payload) === JSON.stringify(payload);
    return isSame && !isRefusedForGood(waiting);
  })?.idempotencyKey;

const endpointOf = (id: string) => path`/pharmacies/prescriptions/${id}/`;

const forLater = (id: string, { kind, body }: Dispense, idempotencyKey: string): EnqueueRequest => ({
  type: 'dispense',
  method: 'POST',
  endpoint: endpointOf(id) + (kind === 'full' ? 'dispense' : 'partial-dispense'),
  payload: { ...body, idempotencyKey },
  prefix: 'dispense',
  idempotencyKey,
  label: kind === 'full' ? `Dispense ${id.slice(0, 6)}` : `Partial dispense ${id.slice(0, 6)} (${itemsOf(body)})`,
  clash: `Rx ${id.slice(0, 6)} had been dispensed by then. Compare its record with what you handed over.`,
});

function readRemainder(answer: unknown): RemainderPrescription | undefined {
  const { remainderPrescription, data } = fieldsOf(answer);
  const remainder = present(remainderPrescription, fieldsOf(data).remainderPrescription);
  if (!isRecord(remainder)) return undefined;
  return {
    code: firstStr(remainder.prescriptionNumber, remainder.prescriptionId) ?? '—',
    transferPin: firstStr(remainder.transferPin),
    pharmacyId: firstStr(remainder.pharmacyId),
  };
}
