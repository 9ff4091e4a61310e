import { PLACES } from '../dev/test/places';
import { BROWSER_VIEWS, VIEWS } from '../dev/test/views';
import { faultsOf, take, watchRequests } from './inspect';
import { expect, test, visit, workAs } from './journey';

test.use({ viewport: { width: 360, height: 640 }, contextOptions: { reducedMotion: 'reduce' } });

test.beforeEach(({ page }) => page.on('pageerror', (error) => expect.soft(error.stack).toBeUndefined()));

for (const as of new Set(PLACES.map((place) => place.as))) {
  test(`the screens of ${as} open, fit a small phone and serve a screen reader`, async ({ page }) => {
    const places = PLACES.filter((place) => place.as === as);
    test.setTimeout(30_000 + places.length * 10_000);
    const settled = watchRequests(page);
    await workAs(page, as);
    for (const { at } of places) {
      await visit(page, at);
      await settled();
      expect.soft(new URL(page.url()).pathname).toBe(at.split('?')[0]);
      expect.soft(await faultsOf(page), at).toEqual([]);
    }
  });
}

for (const { as, at, steps } of [...VIEWS, ...BROWSER_VIEWS]) {
  test(`so does all that ${as} opens at ${at} by ${steps.join(' > ')}`, async ({ page }) => {
    const settled = watchRequests(page);
    await workAs(page, as);
    await visit(page, at);
    await settled();
    for (const step of steps) {
      await take(page, step);
      await settled();
      expect.soft(await faultsOf(page), step).toEqual([]);
    }
  });
}
