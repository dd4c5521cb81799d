/*
 * Starts from a garden whose one habit is done today, plants a second through the page, waters it,
 * takes that back, waters it again and removes it. The labels of the buttons tell the stage of
 * each plant, and garden reads the save to compare it with what the page shows. Each step needs
 * the state that the one before has left.
 */
import type { Page } from '@playwright/test';
import { button, expect, press, stored, test } from './app';

const garden = async (page: Page) => (await stored(page))['ombri.save.habit-garden'];

const journal = { id: 'journal', name: 'Journal', plant: 'rose', days: ['2026-03-07', '2026-03-08'], created: 1, bloomed: false };

test.describe('with one habit done today', () => {
  test.use({ stored: { 'ombri.settings': { onboarded: true }, 'ombri.save.habit-garden': { v: 1, habits: [journal] } } });

  test('a second one is planted, watered, undone and watered again', async ({ page }) => {
    await page.goto('/play/habit-garden');
    await press(page, 'Plant another habit');
    await expect(button(page, 'Journal')).toHaveCount(0); // has its plant already
    await expect(button(page, 'Plant it')).toBeDisabled();
    await press(page, 'Read');
    await expect(button(page, 'Lavender')).toHaveAttribute('aria-pressed', 'true');
    await press(page, 'Plant it');
    await expect(button(page, 'Read, Seed, 0 day streak')).toBeVisible();

    // Two quick clicks must count as one watering. If the second took the first back, the plant
    // would still be a Seed with 0 days.
    await button(page, 'Water Read: mark done today').dblclick();
    await expect(button(page, 'Read, Sprout, 1 day streak')).toBeVisible();
    await expect(page.getByRole('heading', { name: 'Garden watered' })).toBeVisible({ timeout: 15_000 });
    await press(page, 'Lovely');

    await press(page, 'Read done today, show details');
    await press(page, 'Undo today');
    await press(page, 'Water it — done today'); // in the place of the button before
    await expect(button(page, 'Read done today, show details')).toBeVisible();
    // Gives a second celebration the time to appear; without it the count of 0 would hold at once
    // and prove little.
    await page.clock.runFor(4000);
    await expect(page.getByRole('heading', { name: 'Garden watered' })).toHaveCount(0); // once a day
    await expect.poll(async () => (await garden(page))?.allDoneDay).toBe('2026-03-08');
    // The old habit must come first and unchanged. The new one holds today once, though it was
    // watered twice.
    expect((await garden(page))?.habits).toEqual([
      journal,
      expect.objectContaining({ name: 'Read', plant: 'lavender', days: ['2026-03-08'] }),
    ]);

    await press(page, 'Read, Sprout, 1 day streak');
    await press(page, 'Remove habit');
    await press(page, 'Tap again to remove for good');
    await expect(button(page, 'Read, Sprout, 1 day streak')).toHaveCount(0);
  });
});
