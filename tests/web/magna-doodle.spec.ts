/*
 * Draws on the board, wipes it with the slide and undoes both the wiping and what followed,
 * reading the content from the label of the image. The line must survive a reload before it is
 * wiped.
 */
import type { Page } from '@playwright/test';
import { expect, stroke, test, uncovered } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } }, viewport: { width: 412, height: 915 } });

const board = (page: Page, name: string | RegExp) => page.getByRole('img', { name });

test('a line is drawn, stays over a reload, is wiped by the slide, and whoever is left gets wool', async ({ page }) => {
  test.setTimeout(180_000);
  await page.goto('/play/magna-doodle');
  await expect(board(page, 'Empty board')).toBeVisible({ timeout: 60_000 });
  await uncovered(page);
  await stroke(page, [120, 300], [290, 380]);
  await expect(board(page, 'Board with one line')).toBeVisible();

  await page.reload();
  await expect(board(page, 'Board with one line')).toBeVisible({ timeout: 60_000 });
  await uncovered(page);
  const slide = await page.getByRole('button', { name: /^Pull the slide/ }).boundingBox();
  if (!slide) throw new Error('There is no slide');
  const y = slide.y + slide.height / 2;
  // Pulls from 16 px inside the left edge to the right edge: a slide at x 20, 300 wide, goes from
  // 36 to 320.
  await stroke(page, [slide.x + 16, y], [slide.x + slide.width, y]);
  await expect(board(page, 'Board with a sheep without wool')).toBeVisible();

  await page.getByRole('button', { name: 'Give the sheep wool' }).press('Enter');
  await expect(board(page, /a sheep with wool/)).toBeVisible();
  // The first undo takes the wool back, the second the wiping, so the line returns.
  for (let back = 0; back < 2; back++) await page.getByRole('button', { name: 'Undo' }).click();
  await expect(board(page, 'Board with one line')).toBeVisible();
});
