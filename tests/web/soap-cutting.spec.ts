/*
 * Cuts a bar of soap with mouse strokes in a window of fixed size, and follows the game by the
 * percentage and the names on its button. One stroke and a reload come first, then a long cut
 * until the hidden thing is free, then the tap that brings the next soap.
 */
import type { Page } from '@playwright/test';
import { expect, stored, stroke, test, uncovered } from './app';

const soap = (page: Page, text: string | RegExp) => page.getByRole('button', { name: text });

test('soap is cut curl by curl, stays so over a reload, and what it hides goes on the shelf', async ({ page }) => {
  test.slow();
  await page.setViewportSize({ width: 412, height: 915 });
  await page.goto('/play/soap-cutting');
  await expect(soap(page, 'Rose soap in layers: 100% left')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await stroke(page, [360, 560], [20, 560]);
  // From 90 to 99: something was cut off, but how much is left open.
  await expect(soap(page, /^Rose soap in layers: 9\d% left/)).toBeVisible();

  await page.reload();
  await expect(soap(page, /^Rose soap in layers: 9\d% left/)).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  // To and fro, without lifting the hand.
  await page.mouse.move(400, 800);
  await page.mouse.down();
  // Even turns go left to 10, odd ones back to 400, for at most 60 strokes. The loop ends early
  // once the duck is free; if it never is, the check after it fails.
  for (let i = 0; i < 60 && !(await soap(page, 'Free: a duck').isVisible()); i++)
    await page.mouse.move(i % 2 ? 400 : 10, 800, { steps: 8 });
  await page.mouse.up();
  await expect(soap(page, 'Free: a duck')).toBeVisible();
  // A touch in the very moment in which it comes free is not meant for it.
  await expect(async () => {
    await page.mouse.click(200, 500);
    await expect(soap(page, /^Sea soap/)).toBeVisible({ timeout: 3000 });
  }).toPass();

  await page.getByRole('button', { name: 'Close' }).click();
  await expect.poll(async () => JSON.stringify(await stored(page))).toContain('"soap-cutting"');
});
