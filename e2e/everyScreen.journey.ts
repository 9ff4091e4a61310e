import type { Page } from '@playwright/test';
import axe from 'axe-core';

import { PLACES } from '../dev/test/places';
import { expect, test, visit, workAs } from './journey';

test.use({ viewport: { width: 360, height: 640 }, contextOptions: { reducedMotion: 'reduce' } });

for (const as of new Set(PLACES.map((place) => place.as))) {
  test(`the screens of ${as} open, fit a small phone and serve a screen reader`, async ({ page }) => {
    const places = PLACES.filter((place) => place.as === as);
    test.setTimeout(30_000 + places.length * 10_000);
    page.on('pageerror', (error) => expect.soft(error.stack).toBeUndefined());
    const settled = watchRequests(page);
    await workAs(page, as);
    await page.evaluate(axe.source);
    for (const { at } of places) {
      await visit(page, at);
      await settled();
      expect.soft(new URL(page.url()).pathname).toBe(at.split('?')[0]);
      expect.soft(await page.evaluate(barriers), at).toEqual([]);
      expect.soft(await page.evaluate(overflowing), at).toEqual([]);
    }
  });
}

/** Gives a way to wait until scripts and answers are in, and what they bring is drawn. */
function watchRequests(page: Page): () => Promise<void> {
  let open = 0;
  let made = 0;
  page.on('request', () => (open++, made++));
  page.on('requestfinished', () => open--);
  page.on('requestfailed', () => open--);
  return async () => {
    for (let before = -1; open > 0 || before !== made;) {
      before = made;
      await page.evaluate(
        () => new Promise((done) => setTimeout(() => requestIdleCallback(done, { timeout: 1_000 }), 450)),
      );
    }
  };
}

/**
 * In the page. Two rules are off: the colours are the design's own, and so are the spoken labels, which say of a card
 * or a count more, or less, than its words.
 */
async function barriers(): Promise<string[]> {
  const checker: typeof axe = Reflect.get(globalThis, 'axe');
  const rules = { 'color-contrast': { enabled: false }, 'label-content-name-mismatch': { enabled: false } };
  const { violations } = await checker.run({ rules, resultTypes: ['violations'] });
  return violations
    .filter(({ impact }) => impact === 'critical' || impact === 'serious')
    .flatMap(({ id, nodes }) =>
      nodes.map(({ html }) => `${id}: ${html.replace(/ (class|style)=".*?"/g, '').slice(0, 160)}`),
    );
}

/** In the page: words and controls that the window's sides cut, but for those that scroll sideways. */
function overflowing(): string[] {
  const scrolls = (element: Element | null): boolean =>
    !!element && (/auto|scroll/.test(getComputedStyle(element).overflowX) || scrolls(element.parentElement));
  return [...document.querySelectorAll('[dir=auto], [role=button], input, textarea')]
    .filter((element) => !element.closest('[aria-hidden=true], [inert]') && !scrolls(element.parentElement))
    .filter((element) => element.getBoundingClientRect().right > innerWidth + 1)
    .map((element) => element.ariaLabel ?? element.textContent);
}
