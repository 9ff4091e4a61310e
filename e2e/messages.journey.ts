/*
 * Sends seven messages from a nurse to a doctor, then opens the chat from the doctor's
 * notifications. The small window makes the chat longer than the screen, so that being at its end
 * can be told from being at its start.
 */
import { expect, test, visit, workAs } from './journey';

test("a nurse's message reaches the doctor's bell, and a long chat opens at its end", async ({ page }) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  await page.setViewportSize({ width: 360, height: 640 });
  await workAs(page, 'nurse');
  await visit(page, '/messages');
  await button('+ New Chat').click();
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Adaeze Okonkwo/ })
    .click();
  for (const bay of [1, 2, 3, 4, 5, 6, 7]) {
    await page.getByLabel('Type a team message...').fill(`Bay ${bay} is ready for you.`);
    await button('Send').click();
    await expect(page.getByText(`Bay ${bay} is ready for you.`).last()).toBeInViewport();
    // The field must be empty before the next round fills it, or a late clearing could wipe the
    // new text.
    await expect(page.getByLabel('Type a team message...')).toHaveValue('');
  }

  await workAs(page, 'doctor');
  await visit(page, '/notifications');
  await button(/^Unread Bisi Adeyemi Bay 7/).click();
  await expect(page.getByLabel('Type a team message...')).toBeVisible();
  await expect(page.getByText('Bay 7 is ready for you.').last()).toBeInViewport();
  // An older message out of view shows that the chat really scrolled and didn't simply fit.
  await expect(page.getByText('The ECG is on your desk.')).not.toBeInViewport();
});
