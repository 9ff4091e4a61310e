import type { Locator, Page } from '@playwright/test';
import axe from 'axe-core';

import { CONTROLS } from '../dev/test/views';

/** Gives a way to wait until scripts and answers are in, and what they bring is drawn. */
export function watchRequests(page: Page): () => Promise<void> {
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

/** Presses the control of that name, or else the first whose name holds it; `Label = text` types. A sheet comes first. */
export async function take(page: Page, step: string): Promise<void> {
  const sheet = page.getByRole('dialog').last();
  const within = (await sheet.count()) ? sheet : page.locator('body');
  const [name = '', text] = step.split(' = ');
  if (text !== undefined) return within.getByRole('textbox', { name }).first().fill(text);
  const named = (wanted: string | RegExp): Locator =>
    CONTROLS.map((role) => within.getByRole(role, { name: wanted, exact: true })).reduce((all, one) => all.or(one));
  // As a text, "MAR" would be found in "Summary".
  const holding = named(new RegExp(name.replace(/[^\w ]/g, '\\$&')));
  await holding.first().waitFor();
  // A sheet covers the middle of what closes it.
  const position = name === 'Close' ? { x: 8, y: 8 } : undefined;
  await ((await named(name).count()) ? named(name) : holding).first().click({ position });
}

/** What stands in the way of somebody with a screen reader, or with a small phone. */
export async function faultsOf(page: Page): Promise<string[]> {
  if (await page.evaluate(() => !('axe' in globalThis))) await page.evaluate(axe.source);
  const found = await page.evaluate(barriers);
  const faults = found
    .filter(
      ({ rule, name }) => rule !== 'label-content-name-mismatch' || !WORDED_BY_DESIGN.some((own) => own.test(name)),
    )
    .map(({ rule, name, shown }) => `${rule}: "${name}" on ${shown}`);
  return [...faults, ...(await page.evaluate(overflowing))];
}

/**
 * Controls whose spoken names are the design's own and don't repeat their words. Each says what the name leaves out in
 * its hint.
 */
const WORDED_BY_DESIGN = [
  /^Gate #1 Locked — /,
  /^[^,]+, (emergency|urgent|routine)$/,
  /^(Decline this patient request|Mark patient as no-show)$/,
  /^Assign Aisha Mohammed$/,
  /^Close walk-in for .+, patient left$/,
  /^Already sent to a doctor — cannot close$/,
  /^(Active hat|Switch active hat to) /,
  /^Open .+ (Hospital|Clinic|Pharmacy|Medicines|Store|Laboratory|Imaging|Care Home)$/,
  /^Manage staff appointments and facilities$/,
  /^You are (on|off)line\. Tap to go /,
  /^Credentials required\. You cannot go online/,
  /^Could not refresh your work settings/,
  /items failed to sync, tap to retry$/,
  /was rejected because your licence is not verified/,
  /^Toggle pinned clinical context header$/,
  /^View patient details and prior records$/,
];

/** In the page. Contrast is not checked: the colours are the design's own. */
async function barriers(): Promise<{ rule: string; name: string; shown: string }[]> {
  const checker: typeof axe = Reflect.get(globalThis, 'axe');
  const { violations } = await checker.run({
    rules: { 'color-contrast': { enabled: false } },
    resultTypes: ['violations'],
    elementRef: true,
  });
  return violations
    .filter(({ impact }) => impact === 'critical' || impact === 'serious')
    .flatMap(({ id, nodes }) =>
      nodes.map(({ element, html }) => ({
        rule: id,
        name: element?.ariaLabel ?? '',
        shown: (element?.innerText || html.replace(/ (class|style)=".*?"/g, '')).replaceAll('\n', ' | ').slice(0, 160),
      })),
    );
}

/** In the page: words and controls that the window's sides cut, but for those that scroll sideways. */
function overflowing(): string[] {
  const scrolls = (element: Element | null): boolean =>
    !!element && (/auto|scroll/.test(getComputedStyle(element).overflowX) || scrolls(element.parentElement));
  return [...document.querySelectorAll('[dir=auto], [role=button], input, textarea')]
    .filter((element) => !element.closest('[aria-hidden=true], [inert]') && !scrolls(element.parentElement))
    .filter((element) => element.getBoundingClientRect().right > innerWidth + 1)
    .map((element) => `cut off: ${element.ariaLabel ?? element.textContent}`);
}
