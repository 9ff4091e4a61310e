import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export interface BankAccountBody {
  bankCode: string;
  accountNumber: string;
  isDefault: boolean;
  bankName?: string;
}

/** Paid to a saved account, or to the bank details given. */
export type WithdrawalRequest = { facilityId: string; amount: number } & (
  { bankAccountId: string } | { bankCode: string; accountNumber: string; accountName: string }
);

export const facilityWalletApi = {
  get: (facilityId: Id) => apiClient.get(path`/facility-wallets/${facilityId}`),
  transactions: (facilityId: Id, query?: Query) =>
    apiClient.get(path`/facility-wallets/${facilityId}/transactions`, query),
  fund: (facilityId: Id, amount: number) => apiClient.post(path`/facility-wallets/${facilityId}/fund`, { amount }),
  verifyFunding: (facilityId: Id, reference: string) =>
    apiClient.get(path`/facility-wallets/${facilityId}/fund/verify/${reference}`),
  bankAccounts: (facilityId: Id) => apiClient.get(path`/facility-wallets/${facilityId}/bank-accounts`),
  addBankAccount: (facilityId: Id, account: BankAccountBody) =>
    apiClient.post(path`/facility-wallets/${facilityId}/bank-accounts`, account),
  removeBankAccount: (facilityId: Id, accountId: Id) =>
    apiClient.del(path`/facility-wallets/${facilityId}/bank-accounts/${accountId}`),
};

export const facilityWithdrawalApi = {
  list: (facilityId: Id) => apiClient.get(path`/withdrawals/facility/${facilityId}`),
  request: (withdrawal: WithdrawalRequest) => apiClient.post('/withdrawals', withdrawal),
  config: () => apiClient.get('/withdrawals/config'),
};

/** The wallets that the signed-in person may see. */
export const facilityWalletDirectoryApi = {
  list: () => apiClient.get('/facility-wallets'),
};
