/*
 * Feeds and pokes the fire, and judges the result by the saved state instead of the picture. QUIET
 * starts it without logs or pokes, so the stored counts are those of this test alone.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, test } from './app';

const QUIET = { v: 1, logs: 0, pokes: 0, minutes: 0, flame: 'copper', tend: false, crackle: false, vol: 0.7 };

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false }, 'ombri.save.fireplace': QUIET } });

const saved = async (page: Page) => (await stored(page))['ombri.save.fireplace'];

test('add logs until the fire is full, poke it, and blow a candle out', async ({ page }) => {
  await page.goto('/play/fireplace');
  const fire = button(page, 'Fireplace. Tap the fire to poke it.');
  const add = button(page, 'Add a log');
  for (let logs = 1; logs <= 3; logs++) {
    // Each log must reach storage before the next click, so the counts 1, 2 and 3 are seen in
    // turn.
    await add.click();
    await expect.poll(async () => (await saved(page))?.logs).toBe(logs);
  }
  await expect(add).toBeDisabled();

  const box = await fire.boundingBox();
  if (!box) throw new Error('There is no fire');
  await page.mouse.click(box.x + 0.5 * box.width, box.y + 0.6 * box.height);
  await page.mouse.click(box.x + 0.8 * box.width, box.y + 0.27 * box.height - 70); // a candle
  // Two clicks, yet one poke: the candle's is not counted.
  await expect.poll(async () => (await saved(page))?.pokes).toBe(1);
});
