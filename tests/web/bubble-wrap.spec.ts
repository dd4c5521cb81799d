/*
 * Bursts bubbles with a click and a long stroke, reloads in between, and pulls the flat sheet off.
 * Progress is read from the sheet's accessible name. Touches go to fixed places on the screen, so
 * they depend on the size set at the start.
 */
import type { Page } from '@playwright/test';
import { expect, stored, stroke, test, uncovered } from './app';

const sheet = (page: Page, text: string | RegExp) => page.getByRole('button', { name: text });

/** One finger, as fast as it can, over all rows from the top to a height. */
async function sweep(page: Page, from: number, to: number) {
  await page.mouse.move(2, from);
  await page.mouse.down();
  // Runs in a zigzag without lifting. From 60 it goes right at 60, back to the left at 70, starts
  // again on the left at 80 and reaches the right at 90.
  for (let y = from; y <= to; y += 20) {
    await page.mouse.move(y % 40 ? 400 : 2, y);
    await page.mouse.move(y % 40 ? 2 : 400, y + 10);
  }
  await page.mouse.up();
}

test('bubbles burst under a stroke, stay so over a reload, and the flat sheet is torn off', async ({ page }) => {
  test.slow();
  // The 84 bubbles and the coordinates below belong to this size; another one needs new numbers.
  await page.setViewportSize({ width: 412, height: 915 });
  await page.goto('/play/bubble-wrap');
  await expect(sheet(page, 'Sheet 1, bubbles: untouched')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await page.mouse.click(30, 86);
  await expect(sheet(page, 'Sheet 1, bubbles: 83 of 84 left')).toBeVisible();

  await page.reload();
  await expect(sheet(page, 'Sheet 1, bubbles: 83 of 84 left')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await sweep(page, 60, 620);
  await expect(sheet(page, 'Sheet 1, bubbles: all flat')).toBeVisible();
  await expect(page.getByText('All flat. Pull the sheet off.')).toBeVisible();

  await page.waitForTimeout(1500); // a stroke in haste would still be meant for bubbles
  // Up and to the right across the flat sheet: the same kind of stroke that bursts bubbles now
  // pulls.
  await stroke(page, [60, 400], [340, 200]);
  await expect(sheet(page, /^Sheet 2, huge bubbles/)).toBeVisible();

  await page.getByRole('button', { name: 'Close' }).click();
  await expect.poll(async () => JSON.stringify(await stored(page))).toContain('"bubble-wrap"');
});
