/*
 * Drops fruit by finger and by keyboard, and reads from the button labels what is held and what it
 * would land on. Those labels stand in for the drawn bowl, before and after the reload.
 */
import type { Page } from '@playwright/test';
import { expect, stroke, test, uncovered } from './app';

const button = (page: Page, text: string | RegExp) => page.getByRole('button', { name: text });

test('fruit falls where the finger leaves it, finds its like, and lies there after a reload', async ({ page }) => {
  test.slow();
  await page.setViewportSize({ width: 412, height: 915 });
  await page.goto('/play/fruit-merge');
  await expect(button(page, 'Middle: drop the currant onto the bottom of the bowl')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);

  // The window is 412 wide, so 206 is its middle; the next label finds the currant lying there.
  await stroke(page, [300, 300], [206, 320]);
  await expect(button(page, 'Middle: drop the currant onto a currant')).toBeVisible();
  await button(page, /^Middle/).press('Enter');
  await expect(button(page, 'Middle: drop the cherry onto a cherry')).toBeVisible();
  await expect(page.getByText('60 g')).toBeVisible();

  await page.reload();
  await expect(button(page, 'Middle: drop the cherry onto a cherry')).toBeVisible({ timeout: 30_000 });
  await button(page, 'Take the plum instead of the cherry').press('Enter');
  await expect(button(page, 'Middle: drop the plum onto a cherry')).toBeVisible();
});
