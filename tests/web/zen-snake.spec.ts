/*
 * Steers the snake by key and by stroke, and reads its progress from the label of its button. Two
 * presses of Enter bring it two stripes, which must survive a reload.
 */
import type { Page } from '@playwright/test';
import { expect, stroke, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

const snake = (page: Page) => page.getByRole('button', { name: /^(Snake with|The snake sleeps)/ });
const label = async (page: Page) => (await snake(page).getAttribute('aria-label')) ?? '';
/**
 * The label writes a single stripe as a word, so "with one" gives 1 and "with 2" gives 2. A label
 * without a count, such as that of a sleeping snake, gives 0.
 */
const stripes = async (page: Page) => Number(/with (\d+|one)/.exec(await label(page))?.[1]?.replace('one', '1') ?? 0);

test('the snake eats, and goes on with its stripes after a reload', async ({ page }) => {
  test.setTimeout(240_000);
  await page.goto('/play/zen-snake');
  await expect(snake(page)).toBeVisible({ timeout: 60_000 });
  expect(await stripes(page)).toBe(0);
  for (const wanted of [1, 2]) {
    await snake(page).press('Enter');
    // One press leads to one more stripe, and the next press waits until it has been counted.
    await expect.poll(() => stripes(page), { timeout: 60_000 }).toBe(wanted);
  }

  await page.reload();
  await expect(snake(page)).toBeVisible({ timeout: 60_000 });
  expect(await stripes(page)).toBe(2);

  // A stroke of a finger sends it on, and it stays where it is led.
  const before = await label(page);
  await stroke(page, [200, 500], [260, 500]);
  await snake(page).press('Enter');
  await expect.poll(() => label(page), { timeout: 60_000 }).not.toBe(before);
});
