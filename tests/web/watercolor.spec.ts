/*
 * Paints strokes on a watercolour sheet and reads the result from the accessible name of the
 * sheet's image, which tells whether it is wet or dry and which colours it holds. One sheet goes
 * through the whole test: painted, reloaded, undone, hung up, replaced and opened again from the
 * shelf. Every step relies on the state the one before it left behind.
 */
import type { Page } from '@playwright/test';
import { expect, stroke, test, uncovered } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } }, viewport: { width: 412, height: 915 } });

const sheet = (page: Page, name: string | RegExp) => page.getByRole('img', { name });

async function paint(page: Page, y: number) {
  await stroke(page, [80, y], [320, y + 10]);
}

test('a sheet is painted, stays over a reload with its steps back, and stands on the shelf', async ({ page }) => {
  test.setTimeout(180_000);
  await page.goto('/play/watercolor');
  await expect(sheet(page, 'Bare sheet')).toBeVisible({ timeout: 60_000 });
  await uncovered(page);
  await paint(page, 250);
  await expect(sheet(page, 'Wet sheet with Cornflower')).toBeVisible();
  await page.getByRole('radio', { name: 'Honey' }).click();
  await paint(page, 290);
  // The newest colour comes first in the name. That also keeps this state apart from the
  // Cornflower-only one, as a string name matches any part of the label.
  await expect(sheet(page, 'Wet sheet with Honey, Cornflower')).toBeVisible();

  await page.reload();
  await expect(sheet(page, 'Wet sheet with Honey, Cornflower')).toBeVisible({ timeout: 60_000 });
  await uncovered(page);
  await page.getByRole('button', { name: 'Undo' }).click();
  // Honey was painted before the reload, so undoing it now needs the steps themselves to have been
  // stored, not just the finished picture.
  await expect(sheet(page, 'Wet sheet with Cornflower')).toBeVisible();

  // It dries on the line, and another one takes its place.
  await page.getByRole('button', { name: 'Hang it up' }).click();
  await expect(sheet(page, 'Dry sheet with Cornflower, on the line')).toBeVisible({ timeout: 60_000 });
  await page.getByRole('button', { name: 'New sheet' }).click();
  await expect(sheet(page, 'Bare sheet')).toBeVisible();
  await page.getByRole('button', { name: 'Pencil drawing: none' }).click();
  await expect(page.getByRole('button', { name: 'Pencil drawing: hills by a lake' })).toBeVisible();
  await page.getByRole('button', { name: 'Sheets' }).click();
  await page.getByRole('button', { name: 'sheet 1', exact: true }).click();
  await expect(sheet(page, /sheet with Cornflower/)).toBeVisible();
});
