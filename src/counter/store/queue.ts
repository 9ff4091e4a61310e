/** Writes that wait for the server. */
import { fieldsOf, type Loose, text } from '@/core/base/readers';
import { secureStorage } from '@/platform/secureStorage';

import type { CounterDatabase } from './database';
import { insert, type Row } from './schema';

export type CounterQueueRow = Row<'sync_queue'>;

export type SyncStatus = 'pending' | 'syncing' | 'synced' | 'failed';

interface Write extends Pick<CounterQueueRow, 'endpoint' | 'idempotencyKey' | 'createdAt'> {
  id: string;
  actionType: 'pos_checkout' | 'debtor_payment';
  body: Loose;
}

/** Stands in a stored body for the owner's PIN, which lies in the device's secure store under the write's key. */
const PIN_KEPT = '__pinKept';

const pinKeyOf = ({ idempotencyKey }: { idempotencyKey: string }) => `quenmara.counter.pin.${idempotencyKey}`;

/** The last step of its transaction, so that no PIN is kept for a write that is then refused. */
export async function enqueue(db: CounterDatabase, write: Write): Promise<void> {
  const { ownerOverridePin, overridePin, ...open } = write.body;
  const hasPin = Boolean(ownerOverridePin || overridePin);
  await insert(db, 'sync_queue', {
    ...write,
    id: `sync_${write.id}`,
    method: 'POST',
    payloadJson: JSON.stringify(hasPin ? { ...open, [PIN_KEPT]: true } : write.body),
    attempts: 0,
    nextAttemptAt: Date.now(),
    status: 'pending',
  });
  if (hasPin) await secureStorage.set(pinKeyOf(write), JSON.stringify({ ownerOverridePin, overridePin }));
}

/** Whether it has been sent before: at first it was due when it was made. */
export const isSecondTry = ({ nextAttemptAt, createdAt }: CounterQueueRow): boolean =>
  nextAttemptAt > Date.parse(createdAt) + 1000;

/** The row as the server is to get it. */
export async function withPin(row: CounterQueueRow): Promise<CounterQueueRow> {
  if (!holdsPin(row)) return row;
  const { [PIN_KEPT]: _, ...open } = bodyOf(row);
  const pin = parse(await secureStorage.get(pinKeyOf(row)));
  return { ...row, payloadJson: JSON.stringify({ ...open, ...pin }) };
}

/** A PIN doesn't outlive its write. */
export async function forgetPin(row: CounterQueueRow): Promise<void> {
  if (holdsPin(row)) await secureStorage.remove(pinKeyOf(row)).catch(() => {});
}

const holdsPin = ({ payloadJson }: CounterQueueRow) => payloadJson.includes(`"${PIN_KEPT}":true`);

/** Fails on a body that is no JSON. */
export const bodyOf = ({ payloadJson }: CounterQueueRow): Loose => parse(payloadJson);

const parse = (json: string | null) => fieldsOf(JSON.parse(json || '{}'));

/** Whose repayment a row is, by its path. */
export function debtorIdIn({ endpoint }: CounterQueueRow): string | undefined {
  const [, id = ''] = /^\/pos\/debtors\/([^/]+)\/payments$/.exec(endpoint) ?? [];
  return text(decodeURIComponent(id));
}
