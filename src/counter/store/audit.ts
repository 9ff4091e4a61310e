/**
 * Each facility's dispenses, chained by hashes: a changed or missing entry shows when the chain is walked. The removal
 * of the newest entries doesn't, nor a change to what stands outside the hash (patient, customer, retention).
 */

import { hashOf as computeSha256 } from '@/core/base/hash';

import { finiteNumber } from '@/core/rules/numbers';

import type { CounterDatabase } from './database';
import { insert, type Row } from './schema';
import { base36, DAY_MS, now } from './values';

type AuditRow = Row<'dispense_audit_logs'>;

export interface Dispense extends Pick<AuditRow, 'facilityId' | 'dispenseId' | 'staffId'> {
  patientId?: string;
  customerName?: string;
  items?: unknown[];
  timestamp?: string;
}

/**
 * `items` stays a list here, as the caller gave it; the stored row has it as `itemsJson`.
 */
export type DispenseAuditEntry = Dispense & Omit<AuditRow, 'patientId' | 'customerName' | 'itemsJson'>;

export interface AuditChainReport {
  valid: boolean;
  totalEntries: number;
  brokenAtSequence?: number;
}

const SEED = 'GENESIS';
/**
 * Comes to 1,826.25 days, so the time of day at the end differs from that of the dispense by six
 * hours.
 */
const RETENTION_MS = 5 * 365.25 * DAY_MS;
/**
 * The order counts as much as the choice of fields: change either, and every entry already stored
 * fails `verifyChain`.
 */
const HASHED = ['previousHash', 'sequence', 'facilityId', 'dispenseId', 'staffId', 'timestamp', 'itemsJson'] as const;

export { computeSha256 };

export const computeDispenseAuditHash = (entry: Pick<AuditRow, (typeof HASHED)[number]>): string =>
  computeSha256(HASHED.map((field) => entry[field]).join('|'));

/**
 * Reads the newest entry and then writes its successor, so it needs a turn of its own. Two calls
 * that read the same entry would both take the same sequence.
 */
export async function appendEntry(db: CounterDatabase, dispense: Dispense): Promise<DispenseAuditEntry> {
  const timestamp = dispense.timestamp || now();
  const last = await db.getFirstAsync<AuditRow>(
    'SELECT * FROM dispense_audit_logs WHERE facilityId = ? ORDER BY sequence DESC LIMIT 1',
    [dispense.facilityId],
  );
  const itemsJson = JSON.stringify(dispense.items ?? []);
  // A facility's first entry gets sequence 1 and the seed as its previous hash; after sequence 4
  // comes 5, with the hash of 4. A timestamp that can't be parsed makes `toISOString` throw here,
  // before anything is written.
  const entry = {
    ...dispense,
    logId: `aud_${base36(10)}`,
    sequence: (finiteNumber(last?.sequence) ?? 0) + 1,
    timestamp,
    retentionUntil: new Date(Date.parse(timestamp) + RETENTION_MS).toISOString(),
    previousHash: last?.entryHash || SEED,
  };
  const entryHash = computeDispenseAuditHash({ ...entry, itemsJson });
  await insert(db, 'dispense_audit_logs', {
    ...entry,
    itemsJson,
    entryHash,
    patientId: dispense.patientId || null,
    customerName: dispense.customerName || null,
  });
  return { ...entry, entryHash };
}

/**
 * Walks the facility's entries in order and reports the first that fails. A facility without
 * entries is valid, with a total of 0.
 */
export async function verifyChain(db: CounterDatabase, facilityId: string): Promise<AuditChainReport> {
  const entries = await db.getAllAsync<AuditRow>(
    'SELECT * FROM dispense_audit_logs WHERE facilityId = ? ORDER BY sequence',
    [facilityId],
  );
  // Sequences must run 1, 2, 3 without a gap. If entry 3 of 5 is gone, entry 4 stands in third
  // place and is reported as the break, with 4 entries in total. The first entry has none before
  // it, so it's held against the seed.
  const broken = entries.find(
    (entry, place) =>
      entry.sequence !== place + 1 ||
      entry.previousHash !== (entries[place - 1]?.entryHash ?? SEED) ||
      entry.entryHash !== computeDispenseAuditHash(entry),
  );
  const totalEntries = entries.length;
  return broken ? { valid: false, totalEntries, brokenAtSequence: broken.sequence } : { valid: true, totalEntries };
}
