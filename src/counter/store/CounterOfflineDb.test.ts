import { ON_CREDIT, openTill, rowsOf, saleOf, TABLETS } from '../../../dev/test/till';
import { computeSha256 } from './audit';
import { CounterOfflineDb as Store } from './CounterOfflineDb';
import type { CounterDatabase } from './database';
import { DAY_MS, utcDay } from './values';

let db: CounterDatabase;
beforeEach(async () => {
  jest.useFakeTimers({ now: Date.parse('2026-03-01T09:00:00Z') });
  db = await openTill();
});

const everything = () =>
  Promise.all(
    ['local_inventory', 'local_inventory_batches', 'transactions', 'sync_queue', 'debtors'].map((table) =>
      rowsOf(db, table),
    ),
  );
const batch = (batchId: string, days: number, quantity: number) => ({
  batchId,
  batchNumber: batchId,
  expiryDate: utcDay(days),
  quantity,
});
const credit = (amount: number, phone = '+2348031234567', facilityId = 'fac-3') =>
  Store.recordDebtorCredit(db, facilityId, 'Ada Obi', phone, [], amount);

test('a credit that is no number leaves the debt as it was', async () => {
  await credit(500);
  await expect(credit(NaN)).rejects.toThrow('INVALID_CREDIT_AMOUNT');
  expect(await Store.getDebtors(db, 'fac-3')).toMatchObject([{ outstandingBalance: 500 }]);
});

describe('the shelf', () => {
  test('an older database gains its columns, and its accounts count as live', async () => {
    await credit(500);
    await db.execAsync('ALTER TABLE debtors DROP COLUMN isSandbox; ALTER TABLE transactions DROP COLUMN feeWaived');
    await Store.initSchema(db);
    await Store.initSchema(db);
    await Store.recordOfflineSale(db, saleOf('s1', 1, { feeWaived: true }));
    expect(await Store.getDebtors(db, 'fac-3')).toMatchObject([{ isSandbox: false }]);
    expect(await Store.getPendingTransactions(db)).toMatchObject([{ feeWaived: 1 }]);
  });

  test('a list of the server lacks the sales that it has yet to hear of', async () => {
    await Store.recordOfflineSale(db, saleOf('s1', 30));
    const batches = [batch('late', 90, 80), batch('first', 10, 20)];
    await Store.upsertShelfInventory(db, 'fac-3', [{ ...TABLETS, quantity: 100, batches }]);
    expect(await Store.getLocalInventory(db, 'fac-3')).toMatchObject([{ quantity: 70 }]);
    expect(await rowsOf(db, 'local_inventory_batches')).toMatchObject([{ quantity: 0 }, { quantity: 70 }]);
    await Store.updateSyncStatus(db, 's1', 'synced');
    await Store.upsertShelfInventory(db, 'fac-3', [{ ...TABLETS, quantity: 70 }]);
    expect(await Store.getLocalInventory(db, 'fac-3')).toMatchObject([{ quantity: 70 }]);
  });

  test("a new list replaces one facility's items only, with all that they carry", async () => {
    await Store.seedLocalInventory(db, [{ ...TABLETS, itemId: 'other', facilityId: 'fac-4', quantity: 1 }]);
    const item = {
      ...TABLETS,
      itemId: "x'); DROP TABLE debtors;--",
      quantity: 5,
      packaging: { packSize: 10 },
      price: 0,
      vatExempt: false,
    };
    await Store.upsertShelfInventory(db, 'fac-3', [{ ...item, facilityId: undefined }]);
    expect(await Store.getLocalInventory(db, 'fac-3')).toEqual([{ ...item, expiryDate: null, status: 'active' }]);
    await expect(Store.upsertShelfInventory(db, 'fac-3', [{ ...TABLETS, quantity: -1 }])).rejects.toThrow(/CHECK/);
    expect(await Store.getLocalInventory(db)).toHaveLength(2);
  });

  test('a restock adds whole units, and a batch when one is named', async () => {
    const request = { itemId: 'tablets', facilityId: 'fac-3' };
    await expect(Store.restockLocalInventory(db, { ...request, addBaseUnits: 0.5 })).rejects.toThrow(
      'positive integer',
    );
    const item = await Store.restockLocalInventory(db, { ...request, addBaseUnits: '2.9', batchNumber: 'B7' });
    expect(item?.quantity).toBe(102);
    expect(await rowsOf(db, 'local_inventory_batches')).toMatchObject([{ quantity: 2, expiryDate: '2027-03-01' }]);
  });

  test('a tour counts its replays', async () => {
    expect(await Store.isTourCompleted(db, 'welcome')).toBe(false);
    await Promise.all([1, 2, 3].map(() => Store.setTourCompleted(db, 'welcome')));
    expect(await Store.isTourCompleted(db, 'welcome')).toBe(true);
    expect(await rowsOf(db, 'tour_states')).toMatchObject([{ replayCount: 2 }]);
  });
});

describe('a sale', () => {
  beforeEach(() =>
    Store.seedLocalInventory(db, [
      { ...TABLETS, quantity: 100, batches: [batch('late', 90, 50), batch('expired', -1, 30), batch('today', 0, 20)] },
    ]),
  );

  test('takes what expires first but has not expired, and is queued in base units', async () => {
    const line = { itemId: 'tablets', name: 'Paracetamol', count: 10, baseUnitsPerTier: 3, totalBaseUnits: 30 };
    await Store.recordOfflineSale(
      db,
      saleOf('s1', 30, { items: [{ ...line, tier: 'pack', unitPrice: 1500, customUnitPrice: 1000 }] }),
    );
    const [items = [], batches = [], , queue = []] = await everything();
    expect([...items, ...batches].map(({ quantity }) => quantity)).toEqual([70, 40, 30, 0]);
    expect(JSON.parse(String(queue[0]?.payloadJson))).toMatchObject({
      saleId: 's1',
      receiptPreference: 'none',
      items: [{ qty: 30, tier: 'unit', originalTier: 'pack', tierCount: 10, unitPrice: 500, customUnitPrice: 333.33 }],
    });
  });

  test('takes nothing from a batch whose expiry can not be read, and a delivery with such a date is refused', async () => {
    const dated = (batchId: string, expiryDate: string) => ({ ...batch(batchId, 0, 10), expiryDate });
    const batches = [dated('old', '31/01/2026'), dated('odd', '2026-13-01'), dated('timed', '2026-03-01T00:00:00Z')];
    await Store.seedLocalInventory(db, [{ ...TABLETS, itemId: 'syrup', quantity: 30, batches }]);
    const sell = (id: string, count: number) => {
      const sale = saleOf(id, count);
      return Store.recordOfflineSale(db, { ...sale, items: sale.items.map((one) => ({ ...one, itemId: 'syrup' })) });
    };
    await sell('s1', 10);
    await expect(sell('s2', 1)).rejects.toThrow('EXPIRED_STOCK_BLOCKED');
    const delivery = { itemId: 'syrup', facilityId: 'fac-3', addBaseUnits: 5 };
    await expect(Store.restockLocalInventory(db, { ...delivery, expiryDate: '31/12/2027' })).rejects.toThrow('date');
    await Store.restockLocalInventory(db, { ...delivery, expiryDate: '2027-12-31T00:00:00Z' });
    await sell('s3', 5);
    expect((await Store.getLocalInventoryItem(db, 'syrup'))?.quantity).toBe(20);
  });

  test.each([
    [saleOf('s2', 100), 'Insufficient shelf stock for Paracetamol: available 99, requested 100'],
    [saleOf('s2', 70), '409 EXPIRED_STOCK_BLOCKED'],
    [saleOf('s2', -5), 'Invalid quantity for Paracetamol'],
    [saleOf('s2', 5, { idempotencyKey: 'key-s1' }), 'UNIQUE'],
    [saleOf('s2', 5, { ...ON_CREDIT, customerPhone: 'none' }), 'CREDIT_CUSTOMER_DETAILS_REQUIRED'],
    [saleOf('s2', 5, { ...ON_CREDIT, creditLimitKobo: 4999 }), 'exceeds limit of ₦49.99.'],
  ])('that is refused leaves nothing behind (%#)', async (sale, refusal) => {
    await Store.recordOfflineSale(db, saleOf('s1', 1));
    const before = await everything();
    await expect(Store.recordOfflineSale(db, sale)).rejects.toThrow(refusal);
    expect(await everything()).toEqual(before);
  });

  test('beside others is whole or nothing', async () => {
    const outcomes = await Promise.allSettled(
      [40, 40, 10].map((count, place) => Store.recordOfflineSale(db, saleOf(`s${place}`, count))),
    );
    expect(outcomes.map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'fulfilled']);
    expect((await Store.getLocalInventoryItem(db, 'tablets'))?.quantity).toBe(50);
    expect(await rowsOf(db, 'sync_queue')).toHaveLength(2);
  });

  test('is possible until the very end of the lease', async () => {
    await Store.renewOfflineLease(db, 'fac-3');
    jest.advanceTimersByTime(3 * DAY_MS);
    await Store.recordOfflineSale(db, saleOf('s1', 1));
    jest.advanceTimersByTime(1);
    await expect(Store.recordOfflineSale(db, saleOf('s2', 1))).rejects.toThrow('403 OFFLINE_LEASE_EXPIRED');
  });
});

describe('the credit book', () => {
  test("knows a customer however the phone is written, and keeps the sandbox's apart", async () => {
    await credit(100);
    await credit(50.5, '0803 123 4567');
    await credit(900, '08031234567', 'sbx__fac-3');
    expect(await Store.getDebtors(db, 'fac-3')).toMatchObject([{ customerPhone: '+2348031234567', totalDebt: 150.5 }]);
    expect(await Store.getDebtors(db, 'sbx__fac-3')).toMatchObject([{ facilityId: 'fac-3', totalDebt: 900 }]);
  });

  test('a fee is part of the debt and is paid off first; no repayment is lost beside another', async () => {
    await Store.recordOfflineSale(db, saleOf('s1', 100, { ...ON_CREDIT, total: 1050, payLaterFeeAmount: 50 }));
    const [{ debtorId = '', ...account } = {}] = await Store.getDebtors(db, 'fac-3');
    expect(account).toMatchObject({
      principalSubtotal: 1000,
      items: [{}, { itemId: 'deferred_fee_s1', unitPrice: 50 }],
    });
    const repaid = await Promise.all(
      [30, 40].map((amount) => Store.recordDebtorRepayment(db, debtorId, amount, 'cash')),
    );
    expect(repaid).toMatchObject([
      { deferredBillingFeeSettled: 30 },
      { deferredBillingFeeSettled: 50, outstandingBalance: 980 },
    ]);
    const tooMuch = Store.recordDebtorRepaymentQueued(db, debtorId, 981, 'cash', '', { enforceLocalBalance: true });
    await expect(tooMuch).rejects.toThrow('exceeds outstanding balance of ₦980.');
  });

  test('a debt ages from when it began, also on an account that was cleared long ago', async () => {
    const { debtorId } = await credit(100);
    jest.advanceTimersByTime(60 * DAY_MS);
    expect(await credit(100)).toMatchObject({ agingDays: 60, agingBracket: '60-90d' });
    await Store.recordDebtorRepayment(db, debtorId, 200, 'cash');
    jest.advanceTimersByTime(100 * DAY_MS);
    expect(await credit(100)).toMatchObject({ agingDays: 0, agingBracket: '<30d' });
  });

  test('a merged account keeps what the server has yet to hear of, until that has its answer', async () => {
    const onServer = { debtorId: 'debt-1', customerName: 'Ada Obi', customerPhone: '08031234567' };
    const owed = { ...onServer, totalDebt: 9000, outstandingBalance: 9000, creditLimitKobo: 1_000_000 };
    const merge = (debtor: object, options = {}, facilityId = 'fac-3') =>
      Store.upsertDebtorsFromServer(db, facilityId, [debtor], options);
    const balances = async (facilityId = 'fac-3') =>
      (await Store.getDebtors(db, facilityId)).map(({ outstandingBalance }) => outstandingBalance);
    await merge(owed);
    await Store.recordDebtorRepaymentQueued(db, 'debt-1', 5000, 'cash');
    await Store.recordOfflineSale(db, saleOf('s1', 50, ON_CREDIT));
    await merge(owed);
    await merge(owed);
    expect(await balances()).toEqual([4500]);
    const [account] = await Store.getDebtors(db, 'fac-3');
    expect(account).toMatchObject({ payments: [{ amount: 5000 }], items: [{ itemId: 'tablets', quantity: 50 }] });
    await expect(Store.recordOfflineSale(db, saleOf('s2', 50, { ...ON_CREDIT, total: 5501 }))).rejects.toThrow('limit');

    // Neither does another account with the same telephone.
    const family = { ...owed, debtorId: 'debt-0' };
    await Store.upsertDebtorsFromServer(db, 'fac-3', [family, owed]);
    expect((await Store.getDebtors(db, 'fac-3')).find(({ debtorId }) => debtorId === 'debt-1')?.totalPaid).toBe(5000);
    await merge(owed);

    // Another book's account of the same customer owes nothing of it.
    await merge({ ...owed, debtorId: 'debt-2', isSandbox: true }, { isSandbox: true }, 'fac-3');
    await merge({ ...owed, debtorId: 'debt-3' }, {}, 'fac-4');
    expect([await balances('sbx__fac-3'), await balances('fac-4')]).toEqual([[9000], [9000]]);

    const [repayment] = await rowsOf(db, 'sync_queue');
    await db.runAsync("UPDATE sync_queue SET status = 'syncing' WHERE id = ?", [String(repayment?.id)]);
    const paid = { ...owed, totalPaid: 5000, outstandingBalance: 4000 };
    await merge(paid, { pruneMissing: false, answered: repayment?.idempotencyKey });
    expect(await balances()).toEqual([4500]);
  });

  test.each([
    ['pending', '08090000000', 2],
    ['syncing', '08090000000', 2],
    ['failed', '08090000000', 1],
    ['pending', '08031234567', 1],
  ])("with its checkout %s and %s on the server's list, %i accounts are left", async (status, customerPhone, left) => {
    await Store.recordOfflineSale(db, saleOf('s1', 1, ON_CREDIT));
    await db.runAsync('UPDATE sync_queue SET status = ?', [status]);
    await Store.upsertDebtorsFromServer(db, 'fac-3', [{ debtorId: 'debt-1', customerName: 'Bola', customerPhone }]);
    await expect(Store.upsertDebtorsFromServer(db, 'fac-3', [{ debtorId: 'debt-2' }])).rejects.toThrow('customerName');
    expect(await Store.getDebtors(db, 'fac-3')).toHaveLength(left);
  });
});

describe('the audit chain', () => {
  test('hashes with SHA-256', () =>
    expect(computeSha256('abc')).toBe('ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad'));

  test.each([
    ["UPDATE dispense_audit_logs SET customerName = 'Bola'", undefined],
    ["UPDATE dispense_audit_logs SET itemsJson = '[]' WHERE sequence = 3", 3],
    ["UPDATE dispense_audit_logs SET staffId = 'other' WHERE sequence = 1", 1],
    ['DELETE FROM dispense_audit_logs WHERE sequence = 3', 4],
  ])('after %s it breaks at %s', async (tampering, brokenAtSequence) => {
    const entry = {
      facilityId: 'fac-3',
      staffId: 'user-19',
      items: ['Tramadol'],
      timestamp: '2025-01-01T00:00:00.000Z',
    };
    const entries = await Promise.all(
      ['a', 'b', 'c', 'd'].map((dispenseId) => Store.appendDispenseAuditLog(db, { ...entry, dispenseId })),
    );
    expect(entries[3]).toMatchObject({ sequence: 4, retentionUntil: '2030-01-01T06:00:00.000Z' });
    await db.execAsync(tampering);
    const report = await Store.verifyAuditChain(db, 'fac-3');
    expect([report.valid, report.brokenAtSequence]).toEqual([!brokenAtSequence, brokenAtSequence]);
  });
});
