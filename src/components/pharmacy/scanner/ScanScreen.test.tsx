import { act, fireEvent, screen } from '@testing-library/react-native';

import { syncQueue } from '@/core/api/syncQueue';

import { Refusal } from '../../../../dev/server/api';
import { ONE_TIME_CODE } from '../../../../dev/server/people';
import { identityOf } from '../../../../dev/server/records/identities';
import { prescriptionOf } from '../../../../dev/server/records/prescriptions';
import { barcodeOf } from '../../../../dev/server/records/stock';
import { tokenFor } from '../../../../dev/server/records/tokens';
import { address, openScreen, pass, press, type } from '../../../../dev/test/app';
import { playCamera, showCode } from '../../../../dev/test/camera';
import { bodiesOf } from '../../../../dev/test/sheet';

const DISPENSE = 'POST /pharmacies/prescriptions/:id/dispense';
const PARTIAL = 'POST /pharmacies/prescriptions/:id/partial-dispense';

async function scanFor(purpose: RegExp, as = 'pharmacist') {
  playCamera();
  const server = await openScreen('/scan', { as });
  await press(/Scan purpose/);
  await press(purpose);
  return server;
}

test('a code in front of the camera is sent once; one without a token never', async () => {
  const server = await scanFor(/Patient check-in/, 'nurse');
  await showCode('0123456789');
  await screen.findByText(/No valid opaque Quenmara presentation token/);
  await press('Scan again');
  await pass(1);
  await showCode(tokenFor('wristband', 'adm-1'));
  await screen.findByText(/not valid for patient check-in/);
  await press('Scan again');
  await pass(1);
  await showCode(`]d2(91)${tokenFor('patient', 'pat-1')}`);
  await screen.findByText('Chinedu Okeke');
  await pass(5);
  await showCode(tokenFor('patient', 'pat-2'));
  expect(server.requests('POST /barcodes/patients/resolve')).toHaveLength(2);
});

test('a pack is checked by photo or by name', async () => {
  playCamera();
  const server = await openScreen('/scan', { as: 'medicine_store_attendant' });
  await screen.findByText('Center medicine box in frame');
  await pass(0.1);
  await press(/Scan Medicine Now/);
  await screen.findByText('🔴 DO NOT SELL WITHOUT Rx');
  await press(/Scan Next Medicine/);
  type('Medicine name (e.g. Ciprotab 500, Coartem)', 'paracetamol');
  await press('Check');
  await screen.findByText('🟢 SAFE FOR OTC COUNTER SALE');
  expect(server.requests('POST /ai-intake/nafdac/verify').map(({ body }) => body)).toEqual([
    { imageBase64: 'data:image/jpeg;base64,UEhPVE8=', facilityLicenceClass: 'ppmv' },
    { drugName: 'paracetamol', facilityLicenceClass: 'ppmv' },
  ]);
});

test('a controlled prescription asks for the code, and is handed over for the ID', async () => {
  await scanFor(/Prescription authenticity/);
  await showCode(tokenFor('prescription', 'rx-3'));
  await press(/Whole-Pack Dispense/);
  const boxes = await screen.findByLabelText('Code, 6 digits');
  await act(async () => void fireEvent.changeText(boxes, ONE_TIME_CODE));
  await screen.findByText('Care workflow');
  expect(address()).toBe('/prescription/rx-3');
});

test('without a network a matched pack is not dispensed whole, while a part waits on the device', async () => {
  const server = await scanFor(/Match drug to Rx/);
  type('Prescription ID', ' rx-1 ');
  await showCode(barcodeOf(1));
  await screen.findByText('✓ Pack Barcode Matches Prescription');
  server.isAway = true;
  await press(/Whole-Pack Dispense/);
  await screen.findByText(/No answer came/);
  expect(syncQueue.getState().actions).toEqual([]);
  await press(/Partial Dispense/);
  await press(/^Next: Preview/);
  await press('Confirm -REM Dispense');
  await screen.findByText('Partial dispense saved offline — will sync');
  expect(syncQueue.getState().actions).toMatchObject([{ label: 'Partial dispense rx-1 (2 items)' }]);
  await act(() => syncQueue.clear());
});

test('a controlled part from a scan is never left to wait on the device', async () => {
  const server = await scanFor(/Match drug to Rx/);
  prescriptionOf(server.world, 'rx-3').requiresOtp = false;
  type('Prescription ID', 'rx-3');
  await showCode(barcodeOf(5));
  await screen.findByText('✓ Pack Barcode Matches Prescription');
  await press(/Partial Dispense/);
  await press(/^Next: Preview/);
  server.answer(PARTIAL, () => void (server.isAway = true));
  await press('Confirm -REM Dispense');
  await screen.findByText(/cannot be saved offline/);
  expect(syncQueue.getState().actions).toEqual([]);
});

test('a controlled part from a scan goes out with the code that it is refused for', async () => {
  const server = await scanFor(/Match drug to Rx/);
  identityOf(server.world, 'pat-5').physicalIdVerified = true;
  type('Prescription ID', 'rx-3');
  await showCode(barcodeOf(5));
  await press(/Partial Dispense/);
  type('Quantity of Tramadol 50 mg', '6');
  await press(/^Next: Preview/);
  await press('Confirm -REM Dispense');
  const boxes = await screen.findByLabelText('Code, 6 digits');
  await act(async () => void fireEvent.changeText(boxes, ONE_TIME_CODE));
  await screen.findByText('RX-26-0003-REM');
  expect(bodiesOf(server, PARTIAL)[1]).toMatchObject({
    dispensedItems: [{ name: 'Tramadol 50 mg', quantity: 6 }, {}],
    otpCode: ONE_TIME_CODE,
  });
});

test('what a colleague has handed out in part is not handed out whole from a scan', async () => {
  const server = await scanFor(/Match drug to Rx/);
  type('Prescription ID', 'rx-1');
  await showCode(barcodeOf(1));
  await screen.findByText('Chinedu Okeke');
  const given = { dispensedQty: 10, remainingQty: 20 };
  Object.assign(prescriptionOf(server.world, 'rx-1').medications[0] ?? {}, given);
  await press(/Whole-Pack Dispense/);
  await screen.findByText(/^Part of this prescription has been handed over already/);
  prescriptionOf(server.world, 'rx-1').status = 'cancelled';
  await press(/Whole-Pack Dispense/);
  await screen.findByText('This prescription is cancelled by now. Nothing was sent.');
  server.answer('GET /pharmacies/:facility/prescriptions/:id', new Refusal(404, 'It is at another pharmacy'));
  await press(/Whole-Pack Dispense/);
  await screen.findByText('It is at another pharmacy');
  expect(server.requests(DISPENSE)).toEqual([]);
});

test('a pack photo that hangs shuts nobody out of the scanner, and opens nothing once it is answered', async () => {
  playCamera();
  const server = await openScreen('/scan', { as: 'pharmacist' });
  await screen.findByText('Center medicine box in frame');
  await pass(0.1);
  const letGo = server.hold('POST /ai-intake/nafdac/verify');
  await press(/Scan Medicine Now/);
  await pass(6);
  await press(/^Don't wait/);
  await press(/Scan purpose/);
  await press(/Inventory lookup/);
  await showCode(barcodeOf(3));
  await screen.findByText('Inventory item');
  await act(async () => letGo());
  await pass(1);
  expect(screen.queryByText('🔴 DO NOT SELL WITHOUT Rx')).toBeNull();
});

test.each([
  [/Claim Walk-In/, 'POST /prescriptions/claim-walk-in'],
  [/Partial Dispense/, 'GET /pharmacies/:facility/prescriptions/:id'],
])('who does not wait for %s scans the next prescription at once', async (name, where) => {
  const server = await scanFor(/Prescription authenticity/);
  await showCode(tokenFor('prescription', 'rx-5'));
  const letGo = server.hold(where);
  await press(name);
  await press('Done');
  await pass(1);
  await showCode(tokenFor('prescription', 'rx-1'));
  await screen.findByText('RX-26-0001');
  expect(screen.getByRole('button', { name })).toBeEnabled();
  await act(async () => letGo());
  await pass(1);
  expect(address()).toBe('/scan');
});

test('a confirmed match is shown at once, but one pack is not the whole prescription', async () => {
  const server = await scanFor(/Match drug to Rx/);
  const letGo = server.hold('GET /pharmacies/:facility/prescriptions/:id');
  type('Prescription ID', 'rx-1');
  await showCode(barcodeOf(1));
  await screen.findByText('✓ Pack Barcode Matches Prescription');
  expect(screen.getByRole('button', { name: /Whole-Pack Dispense/ })).toBeDisabled();
  await act(async () => letGo());
  await screen.findByText('“Whole-Pack Dispense” records all 2 medicines as handed over');
});

test('without its quantities a prescription is dispensed from its own screen', async () => {
  const server = await scanFor(/Prescription authenticity/);
  await showCode(tokenFor('prescription', 'rx-1'));
  server.answer('GET /pharmacies/:facility/prescriptions/:id', new Refusal(500, 'Down'));
  await press(/Partial Dispense/);
  await screen.findByText(/The prescribed quantities could not be read/);
  expect(address()).toBe('/prescription/rx-1');
});

test('a code typed while a dispense is under way waits for its outcome', async () => {
  const server = await scanFor(/Match drug to Rx/);
  type('Prescription ID', 'rx-1');
  await showCode(barcodeOf(1));
  const letGo = server.hold(DISPENSE);
  await press(/Whole-Pack Dispense/);
  const field = screen.getByLabelText('Product barcode', { includeHiddenElements: true });
  fireEvent.changeText(field, barcodeOf(2));
  await act(async () => void fireEvent(field, 'submitEditing'));
  expect(server.requests('POST /pharmacies/:id/dispense/verify-barcode')).toHaveLength(1);
  await act(async () => letGo());
  await pass(1);
  expect(server.requests('POST /pharmacies/:id/dispense/verify-barcode')[1]?.body.barcode).toBe(barcodeOf(2));
});
