import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { documentPicker } from '@/platform/documentPicker';

import { stock } from '../../../../dev/server/records/stock';
import { openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';
import { playCamera } from '../../../../dev/test/camera';

const pressFirst = async (name: string) => {
  const [button] = await screen.findAllByRole('button', { name });
  await act(async () => void (button && fireEvent.press(button)));
};

test('a pharmacist adjusts, restocks and reorders what is low', async () => {
  const server = await openScreen('/inventory?tab=low', { as: 'pharmacist' });
  await pressFirst('Reorder');
  expect(screen.queryByText('Metformin 500 mg')).toBeNull();
  await press('Create Purchase Order');
  await screen.findByText('Purchase order created');
  expect(server.requests('POST /pharmacies/:id/purchase-orders')[0]?.body).toMatchObject({
    items: [{ itemId: 'item-fac-3-3', quantity: 100, unit: 'tablets', unitCost: 338 }],
  });

  await press(/Artemether/);
  type('Adjustment (+ or −)', '-40');
  type('Reason (required)', 'Damaged');
  await press('Apply adjustment');
  await screen.findByText('Insufficient stock for that adjustment');
  await press('+10');
  await press('Apply adjustment');
  await screen.findByText(/^6 tablets/);

  await pressFirst('Restock');
  type('Quantity to add *', '0.5');
  await press('Confirm Restock');
  await screen.findByText('Enter a positive restock quantity');
  type('Quantity to add *', '2.9');
  await press('Confirm Restock');
  await screen.findByText(/^8 tablets/);
});

test("a laboratory adds a reagent to its facility's stock, and has no bills to import", async () => {
  const server = await openScreen('/inventory', { as: 'lab_admin' });
  await press('+ Add Reagent / Stock Item');
  type('Item name *', ' Giemsa stain ');
  type('Initial quantity *', '4.5');
  await press('Save Reagent');
  await screen.findByText('Added Giemsa stain');
  expect(server.requests('POST /facility-inventory')[0]?.body).toEqual({
    name: 'Giemsa stain',
    category: 'reagents',
    quantity: 4,
    reorderLevel: 10,
    unit: 'kits',
    costPrice: 0,
  });
  expect(screen.queryByText(/Waybill/)).toBeNull();
});

test('a bill is photographed, put right and imported; a file that is too large is not sent', async () => {
  playCamera('askable');
  const server = await openScreen('/inventory', { as: 'pharmacy_admin' });
  await press(/Bill of Supply/);
  jest.spyOn(documentPicker, 'pick').mockResolvedValue({ uri: 'file:///bill.pdf', size: 15 * 1024 * 1024 + 1 });
  await press(/Upload File/);
  await screen.findByText('Selected file exceeds the 15 MB upload limit.');
  type('Waybill / CSV notes (optional)', 'Carton 2 was short');
  await press(/Full-Screen Camera/);
  await screen.findByText('Snap Bill of Supply');
  await press(/Capture & Extract Stock/);
  await screen.findByText('Extracted Items (2)');
  type('Item 2', ' ');
  await press('Import 2 Item(s)');
  await screen.findByText('Imported 1 item(s) into inventory');
  type('Search items or SKU', 'amox');
  await screen.findByText(/^542 capsules/);
  expect(server.requests('POST /pharmacies/:id/inventory/parse-bill-of-supply')).toHaveLength(1);
  await press(/Bill of Supply/);
  expect(valueOf('Waybill / CSV notes (optional)')).toBe('');
});

test('a bill whose import got no answer is imported once, however late it is sent again', async () => {
  const server = await openScreen('/inventory', { as: 'pharmacy_admin' });
  const before = stock(server.world).map(({ quantity }) => quantity);
  await press(/Bill of Supply/);
  type('Waybill / CSV notes (optional)', 'Amoxicillin 500 mg,5,100,20');
  const read = server.hold('POST /pharmacies/:id/inventory/parse-bill-of-supply');
  await press('Parse Pasted Notes');
  // The server has to make sense of it first.
  await pass(60);
  await act(async () => read());
  const mend = server.lose('POST /pos/inventory/bulk-import');
  await press(/^Import \d/);
  await screen.findByText(/these items may be in stock already/);
  const after = stock(server.world).map(({ quantity }) => quantity);
  expect(after).not.toEqual(before);
  await act(async () => router.back());
  await pass(600);
  mend();
  await act(async () => router.push('/inventory'));
  await press(/Bill of Supply/);
  await press(/^Import \d/);
  await screen.findByText(/^Imported \d/);
  expect(stock(server.world).map(({ quantity }) => quantity)).toEqual(after);
});

test('once a bill without an answer was found in stock, an equal one is imported, too', async () => {
  const server = await openScreen('/inventory', { as: 'pharmacy_admin' });
  const amoxicillin = () => stock(server.world).find(({ name }) => name.startsWith('Amoxicillin'))?.quantity;
  const parse = async () => {
    type('Waybill / CSV notes (optional)', 'Amoxicillin 500 mg,5,100,20');
    await press('Parse Pasted Notes');
  };
  await press(/Bill of Supply/);
  await parse();
  const mend = server.lose('POST /pos/inventory/bulk-import');
  await press(/^Import \d/);
  await press(/^They are in stock/);
  expect(amoxicillin()).toBe(542);
  // They would be read along with the next bill's photo.
  expect(valueOf('Waybill / CSV notes (optional)')).toBe('');
  mend();
  await parse();
  await press(/^Import \d/);
  await screen.findByText(/^Imported \d/);
  expect(amoxicillin()).toBe(1042);
});

test('an adjustment that arrived without an answer is not applied again, and an equal one later that day is', async () => {
  const server = await openScreen('/inventory', { as: 'pharmacist' });
  const writeOff = async () => {
    type('Adjustment (+ or −)', '-20');
    type('Reason (required)', 'Damaged');
    await press('Apply adjustment');
  };
  const mend = server.lose('POST /pharmacies/:id/inventory/:item/adjust');
  await press(/Amlodipine/);
  await writeOff();
  await screen.findByText(/^No answer came/);
  await screen.findByText('400 tablets');
  mend();
  await press('Send');
  await screen.findByText('Inventory adjusted');
  expect(stock(server.world)[0]?.quantity).toBe(400);

  const mendAgain = server.lose('POST /pharmacies/:id/inventory/:item/adjust');
  await writeOff();
  await screen.findByText('380 tablets');
  mendAgain();
  await press('Close');
  await pass(1800);
  await press(/Amlodipine/);
  await writeOff();
  await screen.findByText('Inventory adjusted');
  expect(stock(server.world)[0]?.quantity).toBe(360);
});

test('an adjustment is for the batch that is on the shelf by now', async () => {
  const server = await openScreen('/inventory', { as: 'pharmacist' });
  await press(/Amlodipine/);
  type('Adjustment (+ or −)', '-20');
  type('Reason (required)', 'Damaged');
  await press('Apply adjustment');
  await screen.findByText('Inventory adjusted');
  Object.assign(stock(server.world)[0] ?? {}, { batchNumber: 'NEXT' });
  await pass(61);
  await press(/Amlodipine/);
  expect(valueOf('Batch / Lot number')).toBe('NEXT');
});

test("a delivery keeps its own batch when a colleague's comes in meanwhile", async () => {
  const server = await openScreen('/inventory', { as: 'pharmacist' });
  await pressFirst('Restock');
  const batch = valueOf('Batch number');
  for (const item of stock(server.world)) Object.assign(item, { batchNumber: 'OTHER', expiryDate: '2031-01-01' });
  await pass(61);
  type('Quantity to add *', '5');
  await press('Confirm Restock');
  expect(server.requests('POST /pharmacies/:id/inventory/:item/restock')[0]?.body).toMatchObject({
    batchNumber: batch,
  });
});

test("who enters a delivery reads why the form closes when a colleague's takes the item off the list", async () => {
  const server = await openScreen('/inventory?tab=low', { as: 'pharmacist' });
  await pressFirst('Restock');
  type('Quantity to add *', '20');
  for (const item of stock(server.world)) item.quantity += 500;
  await pass(60);
  expect(screen.queryByLabelText('Quantity to add *')).toBeNull();
  await screen.findByText(/it has left this list/);
});

test('a delivery that arrived without an answer is not taken in again, and an equal second one is', async () => {
  const server = await openScreen('/inventory', { as: 'pharmacist' });
  const mend = server.lose('POST /pharmacies/:id/inventory/:item/restock');
  await pressFirst('Restock');
  type('Quantity to add *', '20');
  type('Expiry (YYYY-MM-DD)', '12/2028');
  await press('Confirm Restock');
  await screen.findByText(/^Enter the expiry date as YYYY-MM-DD/);
  type('Expiry (YYYY-MM-DD)', '2028-12-31');
  await press('Confirm Restock');
  await screen.findByText('440 tablets');
  mend();
  await press('Send');
  await screen.findByText(/^Restocked/);
  expect(stock(server.world)[0]?.quantity).toBe(440);
  await pressFirst('Restock');
  type('Quantity to add *', '20');
  await press('Confirm Restock');
  await screen.findByText(/^460 tablets/);
  expect(stock(server.world)[0]?.quantity).toBe(460);
});

test('what is counted in stands while the item is sold elsewhere, and goes with its sheet', async () => {
  const server = await openScreen('/inventory', { as: 'pharmacist' });
  const sell = () =>
    Object.assign(stock(server.world)[0] ?? {}, { quantity: Number(stock(server.world)[0]?.quantity) - 1 });
  await press(/Amlodipine/);
  type('Adjustment (+ or −)', '-20');
  sell();
  await pass(61);
  expect(valueOf('Adjustment (+ or −)')).toBe('-20');
  await press('Close');
  await pressFirst('Restock');
  type('Quantity to add *', '20');
  type('Batch number', 'LOT-77');
  sell();
  await pass(61);
  expect(valueOf('Quantity to add *')).toBe('20');
  await press('Cancel');
  await pressFirst('Restock');
  expect([valueOf('Quantity to add *'), valueOf('Batch number')]).not.toContain('LOT-77');
});
