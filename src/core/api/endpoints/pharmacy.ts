import { apiClient, type Query } from '@/core/api/client';
import { newIdempotencyKey } from '@/core/api/idempotency';
import { atCounter, heavy } from '@/core/api/limits';
import { path, type Id } from '@/core/api/path';
import type { CreditTerms } from './creditTerms';
import { facilityInventoryApi, type RestockBody, type StockItemBody } from './facilityInventory';

export interface DispenseBody extends CreditTerms {
  paymentMode?: string;
  upfrontAmount?: number;
  otpCode?: string;
}

export interface PartialDispenseRequest {
  dispensedItems: { name: string; quantity: number; substitutionNote?: string }[];
  transferRemainder?: boolean;
  targetPharmacyId?: string | null;
  reason?: string;
  otpCode?: string;
}

export interface PrescriptionChanges {
  medications: { name: string; dosage?: string; frequency?: string; duration?: string; quantity?: number }[];
  instructions: string;
}

export interface PurchaseOrder {
  items: { itemId: Id; name: string; quantity: number; unit: string; unitCost?: number }[];
  supplierName?: string;
  notes?: string;
}

/** A supplier's bill, as a picture or a file in text form. */
export interface BillOfSupply {
  imageBase64?: string;
  fileBase64?: string;
  mimeType: string;
  fileName: string;
  notes?: string;
}

export const pharmacyApi = {
  // A dispense must not happen twice: its key goes in the header and, for the dispensing record, in the body.
  dispense: (id: Id, body: DispenseBody, idempotencyKey = newIdempotencyKey('dispense'), limit?: number) =>
    apiClient.post(
      path`/pharmacies/prescriptions/${id}/dispense`,
      { ...body, idempotencyKey },
      { idempotencyKey, limit },
    ),
  partialDispense: (
    id: Id,
    body: PartialDispenseRequest,
    idempotencyKey = newIdempotencyKey('dispense'),
    limit?: number,
  ) =>
    apiClient.post(
      path`/pharmacies/prescriptions/${id}/partial-dispense`,
      { ...body, idempotencyKey },
      { idempotencyKey, limit },
    ),
  claimWalkIn: (body: { prescriptionCode: string }) => apiClient.post('/prescriptions/claim-walk-in', body),
  verifyQr: (signedToken: string) => apiClient.post('/pharmacies/prescriptions/verify-qr', { signedToken }),
  transferPrescription: (id: Id, body: { targetPharmacyId: string | null; reason: string }) =>
    apiClient.post(path`/pharmacies/prescriptions/${id}/transfer`, body),
  cancelPrescription: (id: Id, reason: string) =>
    apiClient.patch(path`/pharmacies/prescriptions/${id}/cancel`, { reason }),
  modifyPrescription: (id: Id, changes: PrescriptionChanges) =>
    apiClient.patch(path`/pharmacies/prescriptions/${id}/modify`, changes),
  verifyPhysicalId: (patientId: Id, body: { idType: string; idNumber: string; notes?: string }) =>
    apiClient.post(path`/pharmacies/patients/${patientId}/verify-physical-id`, body),

  inventory: (pharmacyId: Id, query?: Query) => apiClient.get(path`/pharmacies/${pharmacyId}/inventory`, query),
  lowStock: (pharmacyId: Id) => apiClient.get(path`/pharmacies/${pharmacyId}/inventory/low-stock`),
  expiring: (pharmacyId: Id) => apiClient.get(path`/pharmacies/${pharmacyId}/inventory/expiring`),
  barcodeLookup: (pharmacyId: Id, barcode: string) =>
    apiClient.get(path`/pharmacies/${pharmacyId}/inventory/barcode/${barcode}`, undefined, atCounter),
  verifyBarcode: (pharmacyId: Id, body: { barcode: string; prescriptionId: Id }) =>
    apiClient.post(path`/pharmacies/${pharmacyId}/dispense/verify-barcode`, body, { asks: true }),
  createInventoryItem: (pharmacyId: Id, item: StockItemBody) =>
    apiClient.post(path`/pharmacies/${pharmacyId}/inventory`, item),
  updateInventoryItem: (pharmacyId: Id, itemId: Id, changes: Partial<StockItemBody>) =>
    apiClient.patch(path`/pharmacies/${pharmacyId}/inventory/${itemId}`, changes),
  adjustInventory: (pharmacyId: Id, itemId: Id, body: { quantity: number; reason: string; batchNumber?: string }) =>
    apiClient.post(path`/pharmacies/${pharmacyId}/inventory/${itemId}/adjust`, body),
  restock: (pharmacyId: Id, itemId: Id, body: RestockBody) =>
    apiClient.post(path`/pharmacies/${pharmacyId}/inventory/${itemId}/restock`, body),
  createPurchaseOrder: (pharmacyId: Id, order: PurchaseOrder) =>
    // A sale in between, which the notes tell of, makes it no other order.
    apiClient.post(path`/pharmacies/${pharmacyId}/purchase-orders`, order, { own: ['notes'] }),
  facilityRestock: facilityInventoryApi.restock,
  /** Reads the lines of a supplier's bill from its photo or file. */
  parseBillOfSupply: (pharmacyId: Id, bill: FormData | BillOfSupply) => {
    const sent = bill instanceof FormData ? { form: bill } : { body: bill };
    const url = path`/pharmacies/${pharmacyId}/inventory/parse-bill-of-supply`;
    return apiClient.request(url, { method: 'POST', ...sent, ...heavy, asks: true });
  },

  commercialTerms: (pharmacyId: Id) => apiClient.get(path`/pharmacies/${pharmacyId}/commercial-terms`),
  getWholesalePriceSignals: (pharmacyId: Id, query?: Query) =>
    apiClient.get(path`/pharmacies/${pharmacyId}/inventory/wholesale-price-signals`, query),
  applyPriceAdjustments: (pharmacyId: Id, body: object) =>
    apiClient.post(path`/pharmacies/${pharmacyId}/inventory/apply-price-adjustments`, body),
  getAutoReorderSuggestions: (pharmacyId: Id) =>
    apiClient.get(path`/pharmacies/${pharmacyId}/auto-reorder/suggestions`),
  createAutoReorderPo: (pharmacyId: Id, body: object) =>
    apiClient.post(path`/pharmacies/${pharmacyId}/auto-reorder/create-po`, body),
};

export const pharmacyQueueApi = {
  incoming: (pharmacyId: Id) => apiClient.get(path`/pharmacies/${pharmacyId}/prescriptions`),
};
