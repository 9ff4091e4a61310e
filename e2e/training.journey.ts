import { expect, test, visit, workAs } from './journey';

test('a shop attendant reads the course, also after a restart without a network, and passes its exam', async ({
  page,
  server,
}) => {
  const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();
  const answer = async (...options: string[]) => {
    for (const name of options) await page.getByRole('radio', { name }).click();
    await press(/^Submit answers/);
    await expect(page.getByText('You passed')).toBeVisible();
    await press('Back to the course');
  };
  await workAs(page, 'medicine-store-attendant');
  await visit(page, '/training');
  await press('Continue training');
  await press('Mark lesson as done');
  await expect(page.getByText('2/2 lessons')).toBeVisible();

  server.isAway = true;
  await page.goto('/');
  await page.getByRole('tab').first().waitFor();
  await visit(page, '/training/learn/enr-1');
  await expect(page.getByText('Showing the copy saved on this phone.')).toBeVisible();
  await expect(page.getByText('What spoils a medicine')).toBeVisible();

  server.isAway = false;
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await press('Start quiz');
  await answer('In a refrigerator', 'The one that expires first');
  await page.getByRole('tab', { name: 'When to refer' }).click();
  await press('Mark lesson as done');
  await press('Start quiz');
  await answer('Refer at once');
  await press('Start final exam');
  await press('Start');
  await expect(page.getByRole('timer')).toHaveText(/^(20:00|19:\d\d) left$/);
  await answer('In a refrigerator', 'The one that expires first', 'Refer at once');
  await expect(page.getByText(/A Quenmara assessor will review it/)).toBeVisible();
});
