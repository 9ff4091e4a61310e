import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { fieldsOf, given, listOf, present, text } from '@/core/base/readers';
import { isCentralSiteId } from '@/core/rules/central/centralHub';
import { lenientNumber } from '@/core/rules/numbers';

/** A line as it comes from a prescription or from the pricing form. */
export interface LineToPrice {
  medicationName?: string;
  name?: string;
  unitPrice?: unknown;
  unitPriceNgn?: unknown;
  quantity?: unknown;
  inStock?: boolean;
  vatExempt?: boolean | null;
}

export interface PartnerPharmacySummary {
  facilityId: string;
  name: string;
  city: string | null;
  state: string | null;
  address: string | null;
  licenceClass: string | null;
}

/** Which pharmacy a prescription goes to, at what price, and how it is claimed there. */
export const rxChannelingApi = {
  getPartnerRoutingOptions: (patientId?: string, consultationId?: string) =>
    apiClient.get('/prescriptions/partner-routing-options', {
      patientId: patientId || undefined,
      consultationId: consultationId || undefined,
    }),
  getCheckoutQuote: (id: Id, pharmacyId?: string) =>
    apiClient.get(path`/prescriptions/${id}/checkout-quote`, pharmacyId ? { pharmacyId } : undefined),
  payPickup: (id: Id, payment: object) => apiClient.post(path`/prescriptions/${id}/pay`, payment),
  confirmLineItemPricing: (id: Id, lines: LineToPrice[]) =>
    apiClient.post(
      path`/prescriptions/${id}/line-item-pricing`,
      { items: lines.map(pricedLine) },
      { isHarmless: true },
    ),
  claimPrescriptionByCode: (code: string, facilityId?: string) => {
    const claimCode = code.trim().toUpperCase();
    return apiClient.post('/prescriptions/claim-walk-in', {
      claimCode,
      prescriptionCode: claimCode,
      facilityId: facilityId || undefined,
    });
  },
  listActivePharmacies: async () => listOf(await apiClient.get('/pharmacies')).flatMap(readActivePharmacy),

  sendIntakeWithCareSetting: (consultationId: Id, message: string, careSettingType?: string) =>
    apiClient.post('/ai-intake/message', {
      consultationId,
      message,
      careSettingType: careSettingType || undefined,
    }),
  sendGuestIntakeWithCareSetting: (intake: object) => apiClient.post('/ai-intake/guest', intake, { auth: false }),
};

const pricedLine = (line: LineToPrice) => ({
  medicationName: given(line.medicationName, line.name) ?? 'Medication',
  unitPrice: lenientNumber(present(line.unitPrice, line.unitPriceNgn) ?? 0),
  quantity: lenientNumber(line.quantity ?? 1),
  inStock: line.inStock !== false,
  ...(typeof line.vatExempt === 'boolean' && { vatExempt: line.vatExempt }),
});

/** A pharmacy as one entry, or none: medicine stores, closed sites and the platform's own are no choice here. */
function readActivePharmacy(entry: unknown): PartnerPharmacySummary[] {
  const pharmacy = fieldsOf(entry);
  const facilityId = String(given(pharmacy.facilityId, pharmacy.pharmacyId, pharmacy.id) ?? '').trim();
  const isActive = !pharmacy.status || String(pharmacy.status).toLowerCase() === 'active';
  const isStore = String(pharmacy.licenceClass).toLowerCase() === 'ppmv';
  if (!facilityId || isCentralSiteId(facilityId) || isStore || !isActive) return [];

  const { street, city, state } = fieldsOf(pharmacy.address);
  return [
    {
      facilityId,
      name: text(pharmacy.name) ?? 'Partner Pharmacy',
      city: text(pharmacy.city, city) ?? null,
      state: text(pharmacy.state, state) ?? null,
      address: text(pharmacy.address) ?? ([street, city, state].filter(Boolean).join(', ') || null),
      licenceClass: text(pharmacy.licenceClass) ?? null,
    },
  ];
}
