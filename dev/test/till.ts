import type { SQLiteDatabase } from 'expo-sqlite';
import { Database } from 'node-sqlite3-wasm';

import { CounterOfflineDb } from '@/counter/store/CounterOfflineDb';
import type { CounterDatabase } from '@/counter/store/database';
import type { OfflineSale } from '@/counter/store/sale';

/** The type check holds that a device's own handle serves as it is. */
export const onDevice = (handle: SQLiteDatabase): CounterDatabase => handle;

const open: Database[] = [];
afterEach(() => open.splice(0).forEach((database) => database.close()));

/** Real SQLite in memory, with the same bare transaction as on a device: two at once break each other. */
export function openDatabase(): CounterDatabase {
  const database = new Database();
  open.push(database);
  return {
    execAsync: async (script) => database.exec(script),
    getAllAsync: async <Row>(sql: string, params: (string | number | null)[]) => database.all(sql, params) as Row[],
    getFirstAsync: async <Row>(sql: string, params: (string | number | null)[]) =>
      database.get(sql, params) as Row | null,
    runAsync: async (sql, params) => database.run(sql, params),
    withTransactionAsync: async (work) => {
      try {
        database.exec('BEGIN');
        await work();
        database.exec('COMMIT');
      } catch (failure) {
        database.exec('ROLLBACK');
        throw failure;
      }
    },
  };
}

export const TABLETS = {
  itemId: 'tablets',
  facilityId: 'fac-3',
  sku: 'P1',
  name: 'Paracetamol',
  genericCode: 'N02',
  strength: '500 mg',
};

/** A till with 100 tablets on its shelf. */
export async function openTill(): Promise<CounterDatabase> {
  const db = openDatabase();
  await CounterOfflineDb.initSchema(db);
  await CounterOfflineDb.seedLocalInventory(db, [{ ...TABLETS, quantity: 100 }]);
  return db;
}

/** So many tablets at ₦10, for cash unless told otherwise. */
export const saleOf = (id: string, count: number, more: Partial<OfflineSale> = {}): OfflineSale => ({
  id,
  facilityId: 'fac-3',
  cashierId: 'user-19',
  subtotal: count * 10,
  discount: 0,
  total: count * 10,
  paymentMethod: 'cash',
  items: [
    {
      itemId: 'tablets',
      name: 'Paracetamol',
      tier: 'unit',
      count,
      baseUnitsPerTier: 1,
      totalBaseUnits: count,
      unitPrice: 10,
    },
  ],
  idempotencyKey: `key-${id}`,
  offlineCreatedAt: new Date().toISOString(),
  ...more,
});

export const ON_CREDIT = { paymentMethod: 'credit', customerName: 'Ada Obi', customerPhone: '+2348031234567' };

export const rowsOf = (db: CounterDatabase, table: string) =>
  db.getAllAsync<Record<string, unknown>>(`SELECT * FROM ${table} ORDER BY rowid`, []);
