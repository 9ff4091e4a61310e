import { canOfferCourierForActive, canOfferCourierForRequest, readDeliveries, readDelivery } from './delivery';
import { activeOf } from './dispatch/board';

test.each([
  [' 4 Allen Avenue ', '4 Allen Avenue', undefined, '4 Allen Avenue'],
  [{ formattedAddress: ' ', city: 'Ikeja' }, 'Ikeja', 'Ikeja', 'Ikeja'],
  [{ formattedAddress: 'Yaba, Lagos' }, 'Yaba, Lagos', undefined, 'Yaba, Lagos'],
  [{ lga: 'Eti-Osa' }, undefined, undefined, 'Eti-Osa'],
  [7, undefined, undefined, 'Delivery Destination'],
])('the address %j on screens, in the history and on the slip', (deliveryAddress, ...lines) => {
  const { address, streetAddress, slip } = readDelivery({ deliveryAddress });
  expect([address, streetAddress, slip.destinationAddressLine]).toEqual(lines);
});

test.each([
  [{}, true, true],
  [{ isControlled: true }, false, false],
  [{ externalCourier: { orderNo: 'CP-1' } }, true, false],
  [{ agentId: 'rider-1' }, true, false],
])('the courier is offered for %j: as a request %s, under way %s', (job, ...offered) => {
  const delivery = readDelivery(job);
  expect([canOfferCourierForRequest(delivery), canOfferCourierForActive(delivery)]).toEqual(offered);
});

test('the slip names no medicine, and makes do with what is known', () => {
  const job = {
    deliveryId: 'del/0123456789',
    medications: [{ name: 'Tramadol' }],
    patientName: 'Ada Obi',
    fezOrderNo: ' ',
  };
  expect(readDelivery(job).slip.text.split('\n').slice(1, -1)).toEqual([
    'Order / Waybill #: Dispatch Pending (DEL/012345)',
    'Parcel Contents: Sealed Healthcare Parcel (del0123456789)',
    'From: Partner Pharmacy — Dispensing Site',
    'Deliver To: Ada Obi (On order)',
    'Address: Delivery Destination',
  ]);
});

test("a job in both lists stands once, in the live one's place, with the facility's word over it", () => {
  const live = readDeliveries([{ deliveryId: 'b', status: 'assigned', isControlled: true }, {}]);
  const facility = readDeliveries({
    deliveries: [
      { deliveryId: 'a', status: 'PENDING' },
      { deliveryId: 'b', status: 'in_transit' },
      { deliveryId: 'c', status: 'delivered' },
    ],
  });
  expect(activeOf(live, facility)).toMatchObject([{ id: 'b', status: 'in_transit', isControlled: true }, { id: 'a' }]);
});
