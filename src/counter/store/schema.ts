import type { CounterDatabase, SqlValue } from './database';

const KEY = 'TEXT PRIMARY KEY';
const TEXT = 'TEXT NOT NULL';
const REAL = 'REAL NOT NULL';
const INTEGER = 'INTEGER NOT NULL';
const UNIQUE = 'TEXT NOT NULL UNIQUE';
const STOCK = 'INTEGER NOT NULL CHECK (quantity >= 0)';

/** Times are ISO texts, or epoch milliseconds in an INTEGER; money is naira unless its name says kobo. */
const TABLES = {
  transactions: {
    id: KEY,
    facilityId: TEXT,
    cashierId: TEXT,
    subtotal: REAL,
    discount: REAL,
    total: REAL,
    paymentMethod: TEXT,
    itemsJson: TEXT,
    syncStatus: TEXT,
    idempotencyKey: UNIQUE,
    offlineCreatedAt: TEXT,
    syncedAt: 'TEXT',
    principalSubtotal: 'REAL',
    payLaterFeeAmount: 'REAL',
    payLaterFeeLabel: 'TEXT',
    feeWaived: 'INTEGER',
    upfrontDiscountAmount: 'REAL',
  },
  local_inventory: {
    itemId: KEY,
    facilityId: TEXT,
    sku: TEXT,
    name: TEXT,
    genericCode: TEXT,
    strength: TEXT,
    quantity: STOCK,
    packagingJson: TEXT,
    updatedAt: TEXT,
  },
  sync_queue: {
    id: KEY,
    actionType: TEXT,
    endpoint: TEXT,
    method: TEXT,
    payloadJson: TEXT,
    attempts: INTEGER,
    nextAttemptAt: INTEGER,
    status: TEXT,
    idempotencyKey: UNIQUE,
    createdAt: TEXT,
  },
  offline_leases: { facilityId: KEY, leaseStartedAt: INTEGER, expiresAt: INTEGER, lastSyncCheckInAt: INTEGER },
  local_inventory_batches: {
    batchId: KEY,
    itemId: TEXT,
    facilityId: TEXT,
    batchNumber: TEXT,
    expiryDate: TEXT,
    receivedDate: TEXT,
    quantity: STOCK,
    costPrice: 'REAL',
  },
  debtors: {
    debtorId: KEY,
    facilityId: TEXT,
    facilityType: 'TEXT',
    sourceType: 'TEXT',
    sourceId: 'TEXT',
    creditLimitKobo: 'INTEGER',
    dueDate: 'TEXT',
    customerName: TEXT,
    customerPhone: TEXT,
    principalSubtotal: 'REAL',
    payLaterFeeNgn: 'REAL',
    payLaterFeeLabel: 'TEXT',
    payLaterFeeWaived: 'INTEGER',
    upfrontDiscountNgn: 'REAL',
    deferredBillingFeeTotal: 'REAL',
    deferredBillingFeeSettled: 'REAL',
    totalDebt: REAL,
    totalPaid: REAL,
    outstandingBalance: REAL,
    itemsJson: TEXT,
    paymentsJson: TEXT,
    oldestDebtDate: TEXT,
    agingDays: INTEGER,
    sharedBillToken: 'TEXT',
    sharedBillUrl: 'TEXT',
    isSandbox: 'INTEGER DEFAULT 0',
    createdAt: TEXT,
    updatedAt: TEXT,
  },
  dispense_audit_logs: {
    logId: KEY,
    sequence: INTEGER,
    facilityId: TEXT,
    dispenseId: TEXT,
    staffId: TEXT,
    patientId: 'TEXT',
    customerName: 'TEXT',
    itemsJson: TEXT,
    timestamp: TEXT,
    retentionUntil: TEXT,
    previousHash: TEXT,
    entryHash: TEXT,
  },
  tour_states: { tourKey: KEY, completed: INTEGER, completedAt: 'TEXT', replayCount: 'INTEGER NOT NULL DEFAULT 0' },
} as const;

const CONSTRAINTS: Record<string, string[]> = { dispense_audit_logs: ['UNIQUE (facilityId, sequence)'] };

type Tables = typeof TABLES;
export type Table = keyof Tables;

type ValueOf<Column> =
  | (Column extends `TEXT${string}` ? string : number)
  | (Column extends `${string}NOT NULL${string}` | typeof KEY ? never : null);

/** A row as it is read, by the types of its columns. */
export type Row<Name extends Table> = { -readonly [Column in keyof Tables[Name]]: ValueOf<Tables[Name][Column]> };

/** As it is written: what may be NULL may be absent. */
export type NewRow<Name extends Table> = Partial<Row<Name>> & {
  [Column in keyof Row<Name> as null extends Row<Name>[Column] ? never : Column]: Row<Name>[Column];
};

/** What a database of an earlier version lacks. */
const LATE: { [Name in 'transactions' | 'debtors']: (keyof Tables[Name])[] } = {
  transactions: ['principalSubtotal', 'payLaterFeeAmount', 'payLaterFeeLabel', 'feeWaived', 'upfrontDiscountAmount'],
  debtors: [
    'facilityType',
    'sourceType',
    'sourceId',
    'creditLimitKobo',
    'dueDate',
    'principalSubtotal',
    'payLaterFeeNgn',
    'payLaterFeeLabel',
    'payLaterFeeWaived',
    'upfrontDiscountNgn',
    'deferredBillingFeeTotal',
    'deferredBillingFeeSettled',
    'isSandbox',
  ],
};

export async function createSchema(db: CounterDatabase): Promise<void> {
  const statements = Object.entries(TABLES).map(([table, columns]) => {
    const parts = [...Object.entries(columns).map((column) => column.join(' ')), ...(CONSTRAINTS[table] ?? [])];
    return `CREATE TABLE IF NOT EXISTS ${table} (${parts.join(', ')});`;
  });
  await db.execAsync(statements.join('\n'));
  // A table that can't be upgraded must not keep the till from opening; the next start tries again.
  for (const table of ['transactions', 'debtors'] as const) await addLateColumns(db, table).catch(() => {});
}

async function addLateColumns(db: CounterDatabase, table: keyof typeof LATE): Promise<void> {
  const known = (await db.getAllAsync<{ name: string }>(`PRAGMA table_info(${table})`, [])).map(({ name }) => name);
  if (!known.length) return;
  const types: Record<string, string> = TABLES[table];
  for (const column of LATE[table]) {
    if (!known.includes(column)) await db.execAsync(`ALTER TABLE ${table} ADD COLUMN ${column} ${types[column]}`);
  }
}

/** Fails when the key is taken. */
export const insert = <Name extends Table>(db: CounterDatabase, table: Name, row: NewRow<Name>) =>
  write(db, 'INSERT', table, row);

/** Takes the place of the row with the same key. */
export const put = <Name extends Table>(db: CounterDatabase, table: Name, row: NewRow<Name>) =>
  write(db, 'INSERT OR REPLACE', table, row);

/** Only the schema's own names become SQL, whatever else a record carries; values are bound. */
async function write(db: CounterDatabase, verb: string, table: Table, row: object): Promise<void> {
  const columns = Object.keys(TABLES[table]);
  const values = columns.map((column): SqlValue => Reflect.get(row, column) ?? null);
  await db.runAsync(
    `${verb} INTO ${table} (${columns.join(', ')}) VALUES (${columns.map(() => '?').join(', ')})`,
    values,
  );
}
