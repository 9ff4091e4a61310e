import { type DispenseBody, type PartialDispenseRequest, pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { isAmbiguousApiFailure } from '@/core/api/errors';
import { path } from '@/core/api/path';
import { isRefusedForGood } from '@/core/api/queuedAction';
import { type EnqueueRequest, syncQueue } from '@/core/api/syncQueue';
import { fieldsOf, isRecord, present } from '@/core/base/readers';
import { firstStr, plural } from '@/core/rules/words';
import { useAttemptKey } from '@/ui/useAttemptKey';

export type Dispense = { kind: 'full'; body: DispenseBody } | { kind: 'partial'; body: PartialDispenseRequest };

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

/**
 * Sends a dispense so that it is recorded once. One that gets no answer waits on the device under the same key, if it
 * `mayWait`; else it fails, and keeps its key for the next try.
 */
export function useDispenser() {
  const attempt = useAttemptKey('dispense', 'no-refusal');
  return (id: string, dispense: Dispense, { mayWait }: { mayWait: boolean }): Promise<Dispensed> =>
    attempt([id, dispense], async (fresh) => {
      const key = waitingKeyOf(id, dispense) ?? fresh;
      if (!mayWait) return send(id, dispense, key);
      const outcome = await syncQueue.sendOrQueue(
        forLater(id, dispense, key),
        ({ limit }) => send(id, dispense, key, limit),
        isAmbiguousApiFailure,
      );
      return outcome.queued ? outcome : outcome.answer;
    });
}

export const withCode = <Kind extends Dispense>(dispense: Kind, otpCode: string): Kind => ({
  ...dispense,
  body: { ...dispense.body, otpCode },
});

export const itemsOf = ({ dispensedItems }: PartialDispenseRequest): string => plural(dispensedItems.length, 'item');

async function send(id: string, { kind, body }: Dispense, key: string, limit?: number): Promise<Dispensed> {
  if (kind === 'partial') {
    return { queued: false, remainder: readRemainder(await pharmacyApi.partialDispense(id, body, key, limit)) };
  }
  await pharmacyApi.dispense(id, body, key, limit);
  return { queued: false };
}

/** Until a queued dispense has arrived the prescription still looks open, and invites the same one again. */
const waitingKeyOf = (id: string, dispense: Dispense): string | undefined =>
  syncQueue.getState().actions.find((waiting) => {
    const { endpoint, payload } = forLater(id, dispense, waiting.idempotencyKey);
    const isSame = waiting.endpoint === endpoint && JSON.stringify(waiting.payload) === JSON.stringify(payload);
    return isSame && !isRefusedForGood(waiting);
  })?.idempotencyKey;

const forLater = (id: string, { kind, body }: Dispense, idempotencyKey: string): EnqueueRequest => ({
  type: 'dispense',
  method: 'POST',
  endpoint: path`/pharmacies/prescriptions/${id}/${kind === 'full' ? 'dispense' : 'partial-dispense'}`,
  payload: { ...body, idempotencyKey },
  prefix: 'dispense',
  idempotencyKey,
  label: kind === 'full' ? `Dispense ${id.slice(0, 6)}` : `Partial dispense ${id.slice(0, 6)} (${itemsOf(body)})`,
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
