/** What a facility or a doctor's own practice holds with the platform, and where it is paid out to. Amounts are naira. */
import { FACILITIES } from '../people';
import { kept, type World } from '../world';
import { daysAgo, hoursAgo, now } from './when';

export interface BankAccount {
  accountId: string;
  accountName: string;
  bankName?: string;
  bankCode: string;
  /**
   * Only the masked form is kept; the record has no field for the full number.
   */
  accountNumberMasked: string;
  verified: boolean;
  isDefault: boolean;
}

export interface Wallet {
  facilityId: string;
  /** The newest first. */
  transactions: { id: string; type: 'credit' | 'debit'; amount: number; description: string; createdAt: string }[];
  bankAccounts: BankAccount[];
  /**
   * Amounts are positive here, while the payout's transaction is negative: payout-1 of 50,000
   * belongs with tx-2 of -50,000.
   */
  withdrawals: { withdrawalId: string; amount: number; accountName: string; status: string; createdAt: string }[];
}

const wallets = kept(() => new Map<string, Wallet>());

/** Whoever is asked about has one, with a few weeks behind it. */
export function walletOf(world: World, facilityId: string): Wallet {
  const sites = Object.values(FACILITIES);
  // -1 for a doctor's own practice, which then gets the name "PRIVATE PRACTICE" and the same
  // opening sum as the first facility.
  const place = sites.findIndex(({ id }) => id === facilityId);
  const accountName = (sites[place]?.name ?? 'Private Practice').toUpperCase();
  // The extra 60,000 covers the two debits below, so the first facility opens with 185,000 and a
  // balance of 125,000, the third with 435,000 and 375,000. Reordering the facilities changes
  // these sums.
  const settled = 125_000 * (Math.max(place, 0) + 1) + 60_000;
  const wallet: Wallet = wallets(world).get(facilityId) ?? {
    facilityId,
    transactions: [
      { id: 'tx-3', type: 'debit', amount: -10_000, description: 'Add-on invoice', createdAt: hoursAgo(5) },
      { id: 'tx-2', type: 'debit', amount: -50_000, description: 'Payout', createdAt: daysAgo(6) },
      { id: 'tx-1', type: 'credit', amount: settled, description: 'Weekly settlement', createdAt: daysAgo(7) },
    ],
    bankAccounts: [
      {
        accountId: 'account-1',
        accountName,
        bankName: 'Savannah Trust Bank',
        bankCode: '044',
        accountNumberMasked: '******4821',
        verified: true,
        isDefault: true,
      },
    ],
    withdrawals: [{ withdrawalId: 'payout-1', amount: 50_000, accountName, status: 'paid', createdAt: daysAgo(6) }],
  };
  // Stores a wallet on first asking, so later changes to it last; for a known one this puts the
  // same object back.
  wallets(world).set(facilityId, wallet);
  return wallet;
}

export function totalsOf({ transactions }: Wallet) {
  // Debits are stored as negative amounts, so their sum is negated to give a positive total, which
  // the balance then subtracts.
  const sum = (type: string) => transactions.reduce((all, one) => all + (one.type === type ? one.amount : 0), 0);
  const [totalCredits, totalDebits] = [sum('credit'), -sum('debit')];
  return { balance: totalCredits - totalDebits, currency: 'NGN', totalCredits, totalDebits };
}

/** Money in, or with a negative amount out. */
export function addTransaction(world: World, facilityId: string, amount: number, description: string): void {
  // An amount of zero counts as a credit.
  const type = amount < 0 ? 'debit' : 'credit';
  // Going through walletOf means that a first transaction lands on top of the opening ones. The
  // front of the list keeps the newest first.
  walletOf(world, facilityId).transactions.unshift({
    id: world.newId('tx'),
    type,
    amount,
    description,
    createdAt: now(),
  });
}
