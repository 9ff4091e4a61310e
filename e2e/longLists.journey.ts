import { expect, test, visit, workAs } from './journey';

const thousand = Array.from({ length: 1000 }, (_, place) => ({
  id: `r${place}`,
  queueId: `r${place}`,
  status: 'pending',
  name: `Row${place}`,
  patientName: `Row${place}`,
}));

const LISTS = [
  // Reception's rows have no controls: they are the shortest, and the most of them fit.
  ['hospital-receptionist', '/queue', 'GET /telehealth-queue/queue', { queue: thousand }],
  ['pharmacist', '/prescriptions', 'GET /pharmacies/:id/prescriptions', thousand],
  ['pharmacist', '/inventory', 'GET /pharmacies/:id/inventory', thousand],
  ['lab-technician', '/lab/incoming', 'GET /laboratories/:id/orders', thousand],
] as const;

// Only a browser lays the rows out, and so knows which of them are near the eye.
for (const [as, at, route, answer] of LISTS) {
  test(`of a thousand rows in ${at} under 40 are there, on a phone and then on a tablet`, async ({ page, server }) => {
    server.answer(route, answer);
    await workAs(page, as);
    await visit(page, at);
    const rows = page.getByText(/Row\d+/);
    await rows.first().waitFor();
    await page.mouse.move(8, 400);

    for (const size of [
      { width: 412, height: 915 },
      { width: 800, height: 1280 },
    ]) {
      await page.setViewportSize(size);
      await expect.poll(() => rows.count()).toBeLessThan(40);
      await expect(async () => {
        await page.mouse.wheel(0, 600);
        expect(await rows.last().innerText()).toMatch(/Row(\d{3}|[6-9]\d)/);
      }).toPass({ intervals: [100] });
      await expect.poll(() => rows.count()).toBeLessThan(40);
    }
  });
}
