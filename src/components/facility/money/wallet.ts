/** What a facility holds with the platform. Amounts are naira. */
import { facilityWalletApi, facilityWithdrawalApi } from '@/core/api/endpoints/facilityWallet';
import { fieldsOf } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { naira } from '@/core/rules/money';
import { finiteNumber, round2 } from '@/core/rules/numbers';
import { dots } from '@/core/rules/words';

export interface FacilityWallet {
  balance: number;
  currency: string;
  totalCredits: number;
  totalDebits: number;
}

export function readWallet(answer: unknown): FacilityWallet {
  const wallet = fieldsOf(answer);
  return {
    balance: round2(wallet.balance),
    currency: wordOf(wallet.currency, 'NGN'),
    totalCredits: round2(wallet.totalCredits),
    totalDebits: round2(wallet.totalDebits),
  };
}

export const loadWallet = (facilityId: string): Promise<FacilityWallet> =>
  facilityWalletApi.get(facilityId).then(readWallet);

export const formatWalletAmount = (amount: unknown, code = 'NGN'): string =>
  code === 'NGN' ? naira(amount) : naira(amount).replace('₦', `${code} `);

export const loadActivity = async (facilityId: string) =>
  rowsOf(await facilityWalletApi.transactions(facilityId, { limit: 20 }), (row, place) => {
    const amount = round2(row.amount);
    const isCredit = wordOf(row.type).toLowerCase() === 'credit' || amount > 0;
    return {
      id: wordOf(row.id, place),
      title: wordOf(row.description, row.type, isCredit ? 'Credit' : 'Debit'),
      isCredit,
      amount: Math.abs(amount),
      createdAt: timeOf(row.createdAt),
    };
  });

export interface FacilityBankAccount {
  id: string;
  accountName: string;
  /** The bank, and the masked number. */
  caption: string;
  verified: boolean;
  isDefault: boolean;
}

export const loadBankAccounts = async (facilityId: string): Promise<FacilityBankAccount[]> =>
  rowsOf(await facilityWalletApi.bankAccounts(facilityId), (account) => ({
    id: wordOf(account.accountId),
    accountName: wordOf(account.accountName),
    caption: dots(wordOf(account.bankName, account.bankCode), wordOf(account.accountNumberMasked)),
    verified: account.verified === true,
    isDefault: account.isDefault === true,
  }));

export const loadWithdrawals = async (facilityId: string) =>
  rowsOf(await facilityWithdrawalApi.list(facilityId), (row, place) => ({
    id: wordOf(row.withdrawalId, place),
    title: [naira(row.netAmount ?? row.amount), wordOf(row.accountName)].filter(Boolean).join(' → '),
    payee: wordOf(row.accountName),
    status: wordOf(row.status),
    createdAt: timeOf(row.createdAt),
  }));

export const DEFAULT_WITHDRAWAL_MINIMUM = 5000;

/** Fails for a configuration that isn't whole, so that one taken earlier stays in force. */
export async function loadWithdrawalMinimum(): Promise<number> {
  const config = fieldsOf(await facilityWithdrawalApi.config());
  const minimum = finiteNumber(config.minimum);
  if (minimum === null || finiteNumber(config.fee) === null) throw new Error('The payout terms are incomplete.');
  return minimum;
}

/** What is kept of a text that is typed for a bank's code. */
export const bankCodeOf = (typed: string): string => typed.replace(/[^a-z\d]/gi, '');
