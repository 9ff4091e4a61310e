import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { present, text, type Loose } from '@/core/base/readers';

export interface PrescriptionDeliveryRequest extends Loose {
  deliveryAddress?: Loose & { lat?: number | null; lng?: number | null; phone?: string };
  deliveryLat?: number | null;
  deliveryLng?: number | null;
  phone?: string;
  contactPhone?: string;
}

export const prescriptionDeliveryApi = {
  getQuote: (prescriptionId: Id, request: PrescriptionDeliveryRequest) =>
    apiClient.post(path`/prescriptions/${prescriptionId}/delivery-quote`, withPosition(request)),
  placeOrder: (prescriptionId: Id, request: PrescriptionDeliveryRequest) =>
    apiClient.post(path`/prescriptions/${prescriptionId}/delivery-order`, withPhone(withPosition(request))),
};

/** The server reads the position beside the address or inside it: it is sent in both places, or in neither. */
function withPosition(request: PrescriptionDeliveryRequest) {
  const { deliveryAddress, deliveryLat, deliveryLng } = request;
  const lat = present(deliveryLat, deliveryAddress?.lat);
  const lng = present(deliveryLng, deliveryAddress?.lng);
  if (!Number.isFinite(lat) || !Number.isFinite(lng)) return { ...request, deliveryAddress: { ...deliveryAddress } };
  return { ...request, deliveryAddress: { ...deliveryAddress, lat, lng }, deliveryLat: lat, deliveryLng: lng };
}

function withPhone(request: PrescriptionDeliveryRequest) {
  const { deliveryAddress, contactPhone } = request;
  const phone = text(request.phone, contactPhone, deliveryAddress?.phone)?.trim();
  if (!phone) return request;
  return {
    ...request,
    deliveryAddress: { ...deliveryAddress, phone },
    phone,
    contactPhone: text(contactPhone)?.trim() ?? phone,
  };
}
