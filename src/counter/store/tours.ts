import { finiteNumber } from '@/core/rules/numbers';

import type { CounterDatabase } from './database';
import { put, type Row } from './schema';
import { now } from './values';

const tourOf = (db: CounterDatabase, tourKey: string) =>
  db.getFirstAsync<Row<'tour_states'>>('SELECT * FROM tour_states WHERE tourKey = ?', [tourKey]);

export const isTourCompleted = async (db: CounterDatabase, tourKey: string): Promise<boolean> =>
  (await tourOf(db, tourKey))?.completed === 1;

export async function completeTour(db: CounterDatabase, tourKey: string): Promise<void> {
  const former = await tourOf(db, tourKey);
  const replayCount = former ? (finiteNumber(former.replayCount) ?? 0) + 1 : 0;
  await put(db, 'tour_states', { tourKey, completed: 1, completedAt: now(), replayCount });
}
