import { rxChannelingApi } from './prescriptionChannelling';

const listed = async (...data: unknown[]) => {
  globalThis.fetch = async () => new Response(JSON.stringify({ success: true, data }));
  return rxChannelingApi.listActivePharmacies();
};

test('a prescription can be sent to active partner pharmacies only', async () => {
  const pharmacies = await listed(
    { facilityId: 'p-1', status: 'ACTIVE' },
    { id: 'p-2' },
    { facilityId: ' ', name: 'Nowhere' },
    { facilityId: 'quenmara-central' },
    { facilityId: 'p-3', licenceClass: 'PPMV' },
    { facilityId: 'p-4', status: 'suspended' },
  );
  expect(pharmacies.map(({ facilityId }) => facilityId)).toEqual(['p-1', 'p-2']);
});

test('an address is read as one text or by its parts', async () => {
  const nowhere = { city: null, state: null, address: null, licenceClass: null };
  expect(
    await listed(
      { id: 'p-1' },
      { id: 'p-2', name: 'Ope', address: '1 Broad St', state: 'Lagos' },
      { id: 'p-3', name: 'Zed', address: { street: '2 Aba Rd', city: 'Aba' } },
    ),
  ).toEqual([
    { ...nowhere, facilityId: 'p-1', name: 'Partner Pharmacy' },
    { ...nowhere, facilityId: 'p-2', name: 'Ope', address: '1 Broad St', state: 'Lagos' },
    { ...nowhere, facilityId: 'p-3', name: 'Zed', address: '2 Aba Rd, Aba', city: 'Aba' },
  ]);
});
