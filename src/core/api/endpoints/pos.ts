import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export interface ImportedItem {
  name: string;
  quantity: number;
  packSize: number;
  costPrice: number;
  price: number;
  supplier?: string;
  invoiceRef?: string;
  batchNumber?: string;
  expiryDate?: string;
}

export interface NewDebtor {
  facilityId: Id;
  facilityType?: string;
  sourceType: string;
  customerName: string;
  customerPhone: string;
  creditAmount: number;
  dueDate?: string;
  items: { name: string; quantity: number; unitPrice: number; date: string }[];
}

export interface DebtorPayment {
  amount: number;
  paymentMethod: string;
  facilityId?: Id;
  note?: string;
  receiptNumber?: string;
}

/** The counter: prices, sales and their receipts, stock, and the credit book of those who pay later. */
export const posApi = {
  getPricingPolicy: (facilityId?: Id) => apiClient.get('/pos/pricing-policy', atFacility(facilityId)),
  updatePricingPolicy: (policy: object) => apiClient.put('/pos/pricing-policy', policy),
  verifyOverridePin: (body: object) => apiClient.post('/pos/verify-override-pin', body, { asks: true }),
  getCommercialTerms: (facilityId?: Id) => apiClient.get('/pos/commercial-terms', atFacility(facilityId)),

  checkout: (body: object, idempotencyKey?: string) =>
    idempotencyKey
      ? apiClient.post('/pos/checkout', { ...body, idempotencyKey }, { idempotencyKey })
      : apiClient.post('/pos/checkout', body),
  initializeCheckout: (body: object) => apiClient.post('/pos/checkout/initialize', body),
  getSale: (saleId: Id) => apiClient.get(path`/pos/sales/${saleId}`),
  sendReceipt: (saleId: Id, body: object) => apiClient.post(path`/pos/sales/${saleId}/send-receipt`, body),

  inventoryLookup: (code: string) => apiClient.get('/pos/inventory-lookup', { code }),
  barcodeLookup: (body: object) => apiClient.post('/pos/barcode-lookup', body, { asks: true }),
  shelfInventory: () => apiClient.get('/pos/inventory/shelf'),
  bulkImportInventory: (items: ImportedItem[]) => apiClient.post('/pos/inventory/bulk-import', { items }),

  listDebtors: (query?: Query) => apiClient.get('/pos/debtors', query),
  createDebtor: (debtor: NewDebtor) => apiClient.post('/pos/debtors', debtor),
  recordDebtorPayment: (debtorId: Id, payment: DebtorPayment) =>
    apiClient.post(path`/pos/debtors/${debtorId}/payments`, payment),
  /** A reminder with a way to pay, sent to the debtor in the name of the store. */
  generateDebtorWhatsappSlip(debtorId: Id, store: string | { storeName?: string; facilityId?: Id } = {}) {
    const { storeName, facilityId } = typeof store === 'string' ? { storeName: store } : store;
    const body = { storeName: storeName || undefined, ...atFacility(facilityId) };
    return apiClient.post(path`/pos/debtors/${debtorId}/whatsapp-slip`, body, { asks: true, limit: SLIP_LIMIT_MS });
  },

  submitPaperRxReview: (body: object) => apiClient.post('/pos/paper-rx/review', body),
  listPaperRxReviews: (query?: Query) => apiClient.get('/pos/paper-rx/reviews', query),
  getPaperRxReview: (reviewId: Id) => apiClient.get(path`/pos/paper-rx/review/${reviewId}`),
  decidePaperRxReview: (reviewId: Id, body: object) =>
    apiClient.post(path`/pos/paper-rx/review/${reviewId}/decide`, body),

  moneySummary: (facilityId?: Id) => apiClient.get('/pos/money/summary', atFacility(facilityId)),
  payout: (body: object) => apiClient.post('/pos/payouts', body),
};

/** The app has a text of its own for whoever stands and waits. */
const SLIP_LIMIT_MS = 15_000;

const atFacility = (facilityId?: Id) => ({ facilityId: facilityId || undefined });
