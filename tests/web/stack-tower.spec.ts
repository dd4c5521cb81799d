/*
 * Builds a tower by tapping without looking, and repeats each tap until the name of the tower or
 * the flag shows its effect. The end of a tower is reached from a prepared save, which replaces
 * the one the game has written.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

/** On so slim a tower whoever doesn't look misses soon. */
const SLIM = JSON.stringify({ drops: [800, 800, 0, 0, 0], done: false, town: [], best: 0, built: 0 });

const tower = (page: Page, text: string | RegExp) => page.getByRole('button', { name: text });

test('slabs pile up, the tower goes on after a reload, and ends with a flag in the town', async ({ page }) => {
  test.slow();
  await page.goto('/play/stack-tower');
  await expect(tower(page, /^Tower of 0 slabs/)).toBeVisible({ timeout: 60_000 });
  await expect(async () => {
    await page.mouse.click(200, 500);
    await expect(tower(page, /^Tower of [1-9]/)).toBeVisible({ timeout: 700 });
  }).toPass({ timeout: 60_000 });
  // The whole name is compared after the reload, so the number of slabs must be the same as
  // before.
  const name = (await tower(page, /^Tower of [1-9]/).getAttribute('aria-label')) ?? '';

  await page.reload();
  await expect(tower(page, name)).toBeVisible({ timeout: 60_000 });

  await page.waitForTimeout(600); // what changes is kept together
  // Written after the wait above, since a save still on its way would replace it. Its five drops
  // are the 5 slabs expected below.
  await page.evaluate((text) => localStorage.setItem('file:/documents/godot-inbox/saves/stack_tower.json', text), SLIM);
  await page.reload();
  await expect(tower(page, /^Tower of 5 slabs/)).toBeVisible({ timeout: 60_000 });
  const flag = tower(page, /^A flag on/);
  await expect(async () => {
    await page.mouse.click(200, 500);
    // Waits between 450 and 1350 ms, so that the taps do not fall into step with the game and hit
    // again and again.
    await expect(flag).toBeVisible({ timeout: 450 + 900 * Math.random() });
  }).toPass({ timeout: 120_000, intervals: [100] });

  await expect(async () => {
    await flag.press('Enter');
    await expect(tower(page, /^Tower of 0 slabs/)).toBeVisible({ timeout: 2000 });
  }).toPass({ timeout: 60_000 });
});
