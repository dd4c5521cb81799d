/*
 * Rakes one line into the sand, switches to the smoothing board and checks that both are still
 * there after a reload. The state is read from the accessible names, where the raked share is
 * given in percent.
 */
import type { Page } from '@playwright/test';
import { expect, stored, stroke, test, uncovered } from './app';

/**
 * The share is a piece of a pattern, not just a number: '0' means untouched sand, and '[1-9]\d?'
 * takes anything from 1 to 99.
 */
const sand = (page: Page, share: string) =>
  page.getByRole('button', { name: new RegExp(`^Sand with five stones: ${share}% has fresh lines$`) });

test('sand is raked, smoothed, and lies there as it was left after a reload', async ({ page }) => {
  test.slow();
  await page.setViewportSize({ width: 412, height: 915 });
  await page.goto('/play/zen-garden');
  await expect(sand(page, '0')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await stroke(page, [60, 780], [60, 200]);
  await expect(sand(page, '[1-9]\\d?')).toBeVisible();
  const left = await page.getByRole('button', { name: /^Sand with/ }).getAttribute('aria-label');

  const board = page.getByRole('button', { name: 'Smoothing board' });
  await board.focus();
  await page.keyboard.press('Enter');
  await expect(board).toHaveAttribute('aria-pressed', 'true');
  await page.waitForTimeout(600); // what changes is kept together

  await page.reload();
  // The exact label from before the reload is looked for, so the share has to be the same to the
  // percent.
  await expect(page.getByRole('button', { name: left ?? '' })).toBeVisible({ timeout: 30_000 });
  await expect(board).toHaveAttribute('aria-pressed', 'true');
  await page.getByRole('button', { name: 'Close' }).click();
  await expect.poll(async () => JSON.stringify(await stored(page))).toContain('"zen-garden"');
});
