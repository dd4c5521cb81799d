/*
 * Presses on a tower of cubes and follows it through the label of one button, which tells how many
 * cubes there are and whether they stand still. The count must outlast a reload.
 */
import type { Page } from '@playwright/test';
import { expect, test, uncovered } from './app';

const tower = (page: Page, text: string) => page.getByRole('button', { name: `Tower of ${text}` });

test('a press slings the upper cube, one more comes when all is calm, and they stand there after a reload', async ({ page }) => {
  test.slow();
  await page.setViewportSize({ width: 412, height: 915 });
  await page.goto('/play/jelly-cubes');
  await expect(tower(page, '2 jelly cubes, standing still')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);

  // 206 is the middle of the 412 px wide window, so the press is centred from left to right.
  await page.mouse.move(206, 700);
  await page.mouse.down();
  await expect(tower(page, '2 jelly cubes, wobbling')).toBeVisible();
  await page.waitForTimeout(2000);
  await page.mouse.up();
  await expect(page.getByText('Press a little off-centre for more.')).toBeVisible({ timeout: 40_000 });
  await expect(tower(page, '3 jelly cubes, standing still')).toBeVisible({ timeout: 40_000 });

  await page.reload();
  await expect(tower(page, '3 jelly cubes, standing still')).toBeVisible({ timeout: 30_000 });
});
