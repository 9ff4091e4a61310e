import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

interface CreditPayment {
  debtorId: Id;
  /** The whole balance when left out. */
  amountNgn?: number | null;
  pin: string;
  purpose?: string;
  idempotencyKey?: string;
}

/** A patient's wallet. */
export const walletApi = {
  get: () => apiClient.get('/wallet'),
  fund: (amount: number) => apiClient.post('/wallet/fund', { amount }),
  verify: (reference: string) => apiClient.get(path`/wallet/verify/${reference}`),
  transactions: () => apiClient.get('/wallet/transactions'),
  pay: (
    amount: number,
    purpose: string,
    referenceId: Id,
    referenceType: string,
    pin: string,
    idempotencyKey?: string,
  ) =>
    apiClient.post('/wallet/pay', {
      amount,
      purpose,
      referenceId,
      referenceType,
      pin,
      idempotencyKey: idempotencyKey || undefined,
    }),
  payTarget: (payment: object & { idempotencyKey?: string }) =>
    apiClient.post('/wallet/pay', payment, { idempotencyKey: payment.idempotencyKey }),
  payCreditBalance: ({ debtorId, amountNgn, pin, purpose, idempotencyKey }: CreditPayment) =>
    apiClient.post(
      '/wallet/pay',
      {
        targetType: 'pos_debtor',
        targetId: debtorId,
        amountNgn: amountNgn ?? undefined,
        pin,
        purpose: purpose || undefined,
        idempotencyKey: idempotencyKey || undefined,
      },
      { idempotencyKey },
    ),
  setPin: (pin: string, currentPin?: string) => apiClient.post('/wallet/set-pin', { pin, currentPin }),
  verifyPin: (pin: string) => apiClient.post('/wallet/verify-pin', { pin }),
};

/** A patient's payments by card. */
export const paymentsApi = {
  initiatePatientPayment: (payment: object) => apiClient.post('/payments/patient/initiate', payment),
  verifyPayment: (reference: string) => apiClient.get(path`/payments/verify/${reference}`),
};

/** A patient's payments for a facility's services. */
export const billingApi = {
  payServiceWallet: (payment: object) => apiClient.post('/billing/services/pay-wallet', payment),
  payServiceDirect: (payment: object) => apiClient.post('/billing/services/pay-direct', payment),
};

/** Links through which someone else pays a patient's bill. */
export const sharedBillApi = {
  createLink: (link: object) => apiClient.post('/shared-bills', link),
  getMine: () => apiClient.get('/shared-bills/mine'),
  updateLink: (linkId: Id, change: object) => apiClient.patch(path`/shared-bills/${linkId}`, change),
};

export const sharedBillsApi = sharedBillApi;
