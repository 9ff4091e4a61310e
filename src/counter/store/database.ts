export type SqlValue = string | number | null;

/** What the store asks of the database that the counter client has opened. A device's SQLite handle is one. */
export interface CounterDatabase {
  execAsync: (script: string) => Promise<void>;
  getAllAsync: <Row>(sql: string, params: SqlValue[]) => Promise<Row[]>;
  getFirstAsync: <Row>(sql: string, params: SqlValue[]) => Promise<Row | null | undefined>;
  runAsync: (sql: string, params: SqlValue[]) => Promise<{ changes: number }>;
  withTransactionAsync: (work: () => Promise<void>) => Promise<void>;
}

/** A line for each handle, in which work waits until what came before it has ended, well or badly. */
export function oneAtATime() {
  const lines = new WeakMap<CounterDatabase, Promise<unknown>>();
  return <Result>(db: CounterDatabase, work: () => Promise<Result>): Promise<Result> => {
    const result = (lines.get(db) ?? Promise.resolve()).then(work);
    lines.set(
      db,
      result.catch(() => {}),
    );
    return result;
  };
}

/**
 * A transaction is a bare BEGIN on the one connection: whatever ran beside it would become part of it, and see or share
 * its rollback. So operations take turns. Work that has its turn must never ask for another.
 */
export const inTurn = oneAtATime();

export const inTransaction = <Result>(db: CounterDatabase, work: () => Promise<Result>): Promise<Result> =>
  inTurn(db, async () => {
    let result!: Result; // Set by the time that the transaction has committed.
    await db.withTransactionAsync(async () => void (result = await work()));
    return result;
  });
