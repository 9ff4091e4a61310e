import { DELIVERY_CODE, deliveryOf } from '../dev/server/records/deliveries';
import { expect, test, visit, workAs } from './journey';

test("a delivery goes from the dispatcher's board to the patient's door", async ({ page, context, server }) => {
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
  const delivery = deliveryOf(server.world, 'del-1');
  await workAs(page, 'pharmacy_admin');
  await visit(page, '/deliveries');
  await press('Assign agent');
  await press('Assign to Musa Lawan');
  await expect(page.getByText('Assigned to Musa Lawan')).toBeVisible();

  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: 6.44, longitude: 3.42 });
  await workAs(page, 'delivery_agent');
  await visit(page, '/active');
  await expect.poll(() => delivery.currentLocation, { timeout: 20_000 }).toEqual({ lat: 6.44, lng: 3.42 });
  await press('📦 Picked up');
  await press('🛵 In transit');
  await expect(page.getByRole('button', { name: /Enter Patient OTP/ })).toHaveCount(2);
  await press(/Enter Patient OTP/);
  await page.getByLabel('5-digit delivery OTP *').fill(DELIVERY_CODE);
  const chooser = page.waitForEvent('filechooser');
  await press(/Choose photo/);
  await (await chooser).setFiles('assets/logo.png');
  await expect(page.getByRole('button', { name: 'Remove photo' })).toBeVisible();
  await press('Confirm delivery');
  await expect(page.getByText('Delivery confirmed!')).toBeVisible();
  expect(delivery).toMatchObject({
    status: 'delivered',
    proofOfDelivery: { photoUrl: expect.stringMatching(/^data:image\//) },
  });
});
