import { apiClient } from '@/core/api/client';
import { posApi } from '@/core/api/endpoints/pos';
import { ApiError } from '@/core/api/errors';
import { path } from '@/core/api/path';
import { fieldsOf, isRecord, listOf, type Loose, text } from '@/core/base/readers';
import { within } from '@/core/base/within';
import { firstStr } from '@/core/rules/words';

import { CounterOfflineDb } from '../store/CounterOfflineDb';
import { type CounterDatabase, inTurn } from '../store/database';
import { accountOf, accountsOf, isProvisional, normalizeDebtorPhoneKey, phoneKeyOf } from '../store/debtor';
import { bodyOf, type CounterQueueRow, debtorIdIn, isSecondTry, withPin } from '../store/queue';
import { isSandboxId, now } from '../store/values';
import { carriesStatus, mark, type Sender } from './run';

export interface FlushOptions {
  post?: (path: string, body: object, options: { idempotencyKey: string }) => Promise<unknown>;
  listDebtors?: () => Promise<unknown>;
  onPosCheckoutSuccess?: (response: Loose, row: CounterQueueRow) => unknown;
}

const LIMIT_MS = 30_000;

interface Account {
  debtor: Loose;
  facilityId: string;
  isSandbox?: boolean;
}

/** The counter's sender, with what it learns of the server's debtors in the course of one run. */
export class Flush {
  private readonly byPhoneKey = new Map<string, Loose>();
  private serverDebtors?: unknown[];
  /** Accounts as they were at a first try, whose answer came with the second: others may have changed them since. */
  private readonly outdated = new Map<string, Account>();

  constructor(
    private readonly db: CounterDatabase,
    private readonly options: FlushOptions,
  ) {}

  send: Sender = async (row) => {
    await (row.actionType === 'debtor_payment' ? this.sendRepayment(row) : this.sendCheckout(row));
    return { syncedAt: now() };
  };

  private async sendCheckout(row: CounterQueueRow): Promise<void> {
    const body = bodyOf(await withPin(row));
    const response = await this.post(row.endpoint, body, row);
    if (row.actionType !== 'pos_checkout' || !isRecord(response)) return;
    const debtor = fieldsOf(response.debtor);
    if (debtor.debtorId) {
      const key = phoneKeyOf(debtor) || normalizeDebtorPhoneKey(body.customerPhone);
      if (key) this.byPhoneKey.set(key, debtor);
      const facilityId = firstStr(debtor.facilityId, body.facilityId);
      const isSandbox = [debtor.isSandbox, body.isSandbox].find((flag) => typeof flag === 'boolean');
      await this.merge(row, debtor, facilityId, isSandbox ?? isSandboxId(facilityId));
    }
    // The server has the sale, whatever the client makes of the news, and so have the accounts that it may read then.
    await mark(this.db, row, 'synced', now());
    await inTime((async () => this.options.onPosCheckoutSuccess?.(response, row))()).catch(() => {});
  }

  /** An account that was opened offline has another id on the server, which is found by the customer's phone. */
  private async sendRepayment(row: CounterQueueRow): Promise<void> {
    const body = bodyOf(row);
    const { debtorId, customerPhone, amount, paymentMethod, note, receiptNumber } = body;
    const localId = debtorIdIn(row) ?? text(debtorId)?.trim() ?? '';
    const phone = text(customerPhone) ?? (await inTurn(this.db, () => accountOf(this.db, localId)))?.customerPhone;
    const key = normalizeDebtorPhoneKey(phone);
    const known = isProvisional(localId)
      ? (this.byPhoneKey.get(key) ?? (await findInBook(this.db, body, key)) ?? (await this.findOnServer(key)))
      : null;
    const targetId = firstStr(known?.debtorId) ?? localId;
    if (isProvisional(targetId)) {
      const fault = `Server debtorId not yet available for local debtor ${localId}`;
      // As long as a sale waits that may open the account, the money can't be booked, and nothing was attempted.
      throw (await hasWaitingSale(this.db)) ? new ApiError(0, fault) : new Error(fault);
    }

    const payment = { amount, paymentMethod, note: note || undefined, receiptNumber: receiptNumber || undefined };
    const pay = async (id: string, facilityId?: unknown) => {
      const debtor = fieldsOf(await this.post(path`/pos/debtors/${id}/payments`, payment, row));
      if (debtor.debtorId) await this.merge(row, debtor, firstStr(debtor.facilityId, facilityId));
    };
    try {
      await pay(targetId);
    } catch (failure) {
      if (!carriesStatus(failure, 404)) throw failure;
      // The server may have merged the account into another since.
      this.serverDebtors = undefined;
      // The payment is judged by its own answer: a list that is refused must not fail it for good.
      const match = await this.findOnServer(key).catch(() => null);
      const otherId = firstStr(match?.debtorId);
      if (!otherId || otherId === targetId) throw failure;
      await pay(otherId, match?.facilityId);
    }
  }

  private async findOnServer(phoneKey: string): Promise<Loose | null> {
    if (!phoneKey) return null;
    const { listDebtors = () => posApi.listDebtors() } = this.options;
    this.serverDebtors ??= listOf(await inTime(listDebtors()).catch(unread), 'debtors');
    const match = findMatchingDebtorByPhone(this.serverDebtors, phoneKey);
    if (match) this.byPhoneKey.set(phoneKey, match);
    return match;
  }

  private post(to: string, body: object, { idempotencyKey }: CounterQueueRow): Promise<unknown> {
    const { post } = this.options;
    return inTime(
      post ? post(to, body, { idempotencyKey }) : apiClient.post(to, body, { idempotencyKey, limit: LIMIT_MS }),
    );
  }

  private async merge(row: CounterQueueRow, debtor: Loose, facilityId?: string, isSandbox?: boolean): Promise<void> {
    if (!facilityId) return;
    const account = { debtor, facilityId, isSandbox };
    if (isSecondTry(row)) this.outdated.set(String(debtor.debtorId), account);
    else await this.book(account, row.idempotencyKey);
  }

  /** At the end of a run: one fresh list for all accounts that may have been told as they were. */
  async catchUp(): Promise<void> {
    if (!this.outdated.size) return;
    const { listDebtors = () => posApi.listDebtors() } = this.options;
    const listed = listOf(await inTime(listDebtors()).catch(() => []), 'debtors').map(fieldsOf);
    for (const [id, account] of this.outdated) {
      const debtor = listed.find(({ debtorId }) => debtorId === id);
      // Whoever may not read the list goes by the book, unless that lacks the account.
      const isKnown = !debtor && (await inTurn(this.db, () => accountOf(this.db, id)));
      if (!isKnown) await this.book({ ...account, debtor: debtor ?? account.debtor });
    }
  }

  /** The write stands even when the local book can't follow: the next full merge puts that right. */
  private async book({ debtor, facilityId, isSandbox }: Account, answered?: string): Promise<void> {
    const options = { pruneMissing: false, isSandbox, answered };
    await CounterOfflineDb.upsertDebtorsFromServer(this.db, facilityId, [debtor], options).catch(() => {});
  }
}

export function findMatchingDebtorByPhone(serverDebtors: unknown[] | null | undefined, phone: unknown): Loose | null {
  const key = normalizeDebtorPhoneKey(phone);
  const isMatch = (debtor: Loose) => {
    const id = firstStr(debtor.debtorId);
    return !!id && !isProvisional(id) && phoneKeyOf(debtor) === key;
  };
  return (key && serverDebtors?.map(fieldsOf).find(isMatch)) || null;
}

/** The server's account that a former run has put in the place of one opened offline: not everybody may read the list. */
const findInBook = async (db: CounterDatabase, { facilityId, isSandbox }: Loose, phoneKey: string) =>
  findMatchingDebtorByPhone(
    await inTurn(db, () => accountsOf(db, text(facilityId) ?? '', isSandbox === true)),
    phoneKey,
  );

const hasWaitingSale = (db: CounterDatabase) =>
  inTurn(db, () =>
    db.getFirstAsync("SELECT id FROM sync_queue WHERE actionType = 'pos_checkout' AND status = 'pending'", []),
  );

/** Whoever may not read the list has still taken the money: that was not sent yet, let alone refused. */
const unread = (): never => {
  throw new ApiError(0, "The customer's account could not be looked up yet.");
};

/** A request behind a closed gate is never answered, and must not hold the queue for good. */
const inTime = <Answer>(request: Promise<Answer>): Promise<Answer> =>
  within(LIMIT_MS, request, () => new ApiError(0, 'The request timed out. Please try again.', 'TIMEOUT'));
