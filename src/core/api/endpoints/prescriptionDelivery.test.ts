import { prescriptionDeliveryApi, type PrescriptionDeliveryRequest } from './prescriptionDelivery';

const bodyOf = async (request: PrescriptionDeliveryRequest) => {
  let body: unknown;
  globalThis.fetch = async (_url, init) => {
    body = JSON.parse(String(init?.body));
    return new Response('{}');
  };
  await prescriptionDeliveryApi.placeOrder('rx-1', request);
  return body;
};

test.each<[request: PrescriptionDeliveryRequest, sent: object]>([
  [
    { deliveryLat: 0, deliveryAddress: { street: 's', lat: 6, lng: 3 } },
    { deliveryLat: 0, deliveryLng: 3, deliveryAddress: { street: 's', lat: 0, lng: 3 } },
  ],
  [{ deliveryLat: 6 }, { deliveryLat: 6, deliveryAddress: {} }],
  [
    { phone: '  ', contactPhone: ' 0803 ' },
    { phone: '0803', contactPhone: '0803', deliveryAddress: { phone: '0803' } },
  ],
  [
    { phone: '0805', contactPhone: ' 0803 ' },
    { phone: '0805', contactPhone: '0803', deliveryAddress: { phone: '0805' } },
  ],
])('%j is sent with one position and one phone throughout', async (request, sent) => {
  expect(await bodyOf(request)).toEqual(sent);
});
