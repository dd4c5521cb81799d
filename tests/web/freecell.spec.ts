import type { Page } from '@playwright/test';
import { expect, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

const column = (page: Page, n: number) => page.getByRole('button', { name: new RegExp(`^Column ${n}:`) });
const shelf = (page: Page) => page.getByRole('button', { name: /^Shelf/ });
const nameOf = async (page: Page, n: number) => (await column(page, n).getAttribute('aria-label')) ?? '';

const open = async (page: Page) => {
  await page.goto('/play/freecell');
  await expect(shelf(page)).toHaveCount(4, { timeout: 60_000 });
};

/** Taps the uppermost card of a column, which is at its lower end. */
const tapLast = async (page: Page, n: number) => {
  const box = await column(page, n).boundingBox();
  await column(page, n).click({ position: { x: (box?.width ?? 0) / 2, y: (box?.height ?? 0) - 12 } });
};

test('cards are tapped, dragged and moved as a list, and lie there after a reload', async ({ page }) => {
  test.setTimeout(240_000);
  await open(page);
  const dealt = await nameOf(page, 1);
  const undo = page.getByRole('button', { name: 'Undo' });
  await expect(undo).toHaveCount(0);

  // A tap finds a place for the card.
  await tapLast(page, 1);
  await expect(column(page, 1)).not.toHaveAccessibleName(dealt);

  // What was said of the table as it lay is gone once it is taken back.
  const answer = page.getByText(/^Cards move together/);
  await column(page, 2).click({ position: { x: 20, y: 8 } });
  await expect(answer).toBeVisible();
  await undo.click();
  await expect(column(page, 1)).toHaveAccessibleName(dealt);
  await expect(answer).toBeHidden({ timeout: 2_000 });
  await page.waitForTimeout(800); // the card has flown back

  // Dragged to the second place of the shelf.
  const from = await column(page, 1).boundingBox();
  const to = await shelf(page).nth(1).boundingBox();
  if (!from || !to) throw new Error('There are no cards');
  await page.mouse.move(from.x + 20, from.y + from.height - 30);
  await page.mouse.down();
  await page.mouse.move(from.x + 40, from.y + from.height, { steps: 4 });
  await page.mouse.move(to.x + 20, to.y + 30, { steps: 6 });
  await page.mouse.up();
  await expect(shelf(page).nth(1)).not.toHaveAccessibleName(/empty/);

  // As a list: what is to go, then where.
  await column(page, 2).press('Enter');
  await shelf(page).nth(3).press('Enter');
  await expect(shelf(page).nth(3)).not.toHaveAccessibleName(/empty/);
  const waiting = (await shelf(page).nth(3).getAttribute('aria-label')) ?? '';

  await page.reload();
  await expect(shelf(page).nth(3)).toHaveAccessibleName(waiting, { timeout: 60_000 });

  // A new deal can be taken back as well.
  await page.getByRole('button', { name: 'Deals' }).click();
  await page.getByRole('button', { name: 'New deal' }).click();
  await expect(shelf(page).nth(3)).toHaveAccessibleName(/empty/);
  await undo.click();
  await expect(shelf(page).nth(3)).toHaveAccessibleName(waiting);
  await undo.click();
  await undo.click();
  await expect(column(page, 1)).toHaveAccessibleName(dealt);
});
