/** How long a counter may go on selling without checking in with the server. */
import type { CounterDatabase } from './database';
import { put, type Row } from './schema';

export type OfflineLease = Row<'offline_leases'> & { isExpired: boolean; hoursRemaining: number };

const HOUR_MS = 3_600_000;

export async function readLease(db: CounterDatabase, facilityId: string): Promise<OfflineLease | null> {
  const lease = await db.getFirstAsync<Row<'offline_leases'>>('SELECT * FROM offline_leases WHERE facilityId = ?', [
    facilityId,
  ]);
  if (!lease) return null;
  const left = lease.expiresAt - Date.now();
  // Hours are rounded to the nearest: 90 minutes show as 2, and 20 minutes as 0 although the lease
  // still runs. Go by `isExpired` to decide.
  return { ...lease, isExpired: left < 0, hoursRemaining: Math.max(0, Math.round(left / HOUR_MS)) };
}

/**
 * Counts from now and not from the old expiry, so an early renewal doesn't pile up hours. The
 * start moves too.
 */
export function renewLease(db: CounterDatabase, facilityId: string, hours = 72): Promise<void> {
  const at = Date.now();
  return put(db, 'offline_leases', {
    facilityId,
    leaseStartedAt: at,
    lastSyncCheckInAt: at,
    expiresAt: at + hours * HOUR_MS,
  });
}
