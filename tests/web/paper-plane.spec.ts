/*
 * Folds, flies and replaces a paper plane by strokes at fixed points, and reads how far the game
 * has come from the names of its buttons. The strokes fit the window size set at the start of the
 * first test, and each waits for the fold before it. The second test folds nothing: it puts a
 * finished save into storage before the page starts.
 */
import type { Page } from '@playwright/test';
import { expect, stored, stroke, test, uncovered } from './app';

const scene = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

test('four folds make a plane, which is still there after a reload, flies, and is followed by the next', async ({ page }) => {
  test.slow();
  await page.setViewportSize({ width: 412, height: 915 });
  await page.goto('/play/paper-plane');
  await expect(scene(page, /0 of 4 folds/)).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await stroke(page, [100, 150], [220, 270]);
  await expect(scene(page, /1 of 4 folds/)).toBeVisible({ timeout: 20_000 });
  // The mirror image of the first stroke about x = 205: 100 to 220 on the left, 310 to 190 on the
  // right.
  await stroke(page, [310, 150], [190, 270]);
  await expect(scene(page, /2 of 4 folds/)).toBeVisible({ timeout: 20_000 });
  await stroke(page, [206, 150], [206, 310]);
  await expect(scene(page, /3 of 4 folds/)).toBeVisible({ timeout: 20_000 });
  await stroke(page, [300, 300], [120, 300]);
  await expect(scene(page, /A broad plane on the sill/)).toBeVisible({ timeout: 20_000 });

  await page.reload();
  await expect(scene(page, /A broad plane on the sill/)).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await stroke(page, [130, 500], [250, 480]);
  // How far it flies is left open; any whole number of metres will do.
  await expect(scene(page, /after \d+ metres/)).toBeVisible({ timeout: 90_000 });
  await expect(async () => {
    await page.mouse.click(200, 400); // too early it counts for nothing: a hand may still be steering
    await expect(scene(page, /A broad plane on the sill/)).toBeVisible({ timeout: 5000 });
  }).toPass({ timeout: 60_000 });
  await page.getByRole('button', { name: 'Close' }).click();
  await expect.poll(async () => JSON.stringify(await stored(page))).toContain('"paper-plane"');
});

test('the day after, an answer lies on the sill', async ({ page }) => {
  test.slow();
  // Two days are reached and `read` is 0, yet one answer is expected, the "1 of 1" below.
  const save = { wing: 0, best: 42, reached: ['2026-03-07', '2026-03-08'], read: 0, flight: null };
  // Runs before the page's own scripts, so the game finds the save when it first looks. The text
  // is handed over as an argument, because the function runs in the browser and cannot see the
  // test's variables.
  await page.addInitScript(
    (text) => localStorage.setItem('file:/documents/godot-inbox/saves/paper_plane.json', text),
    JSON.stringify(save),
  );
  await page.goto('/play/paper-plane');
  await page.getByRole('button', { name: 'An answer!' }).click({ timeout: 30_000 });
  await expect(page.getByText('The baker')).toBeVisible();
  await expect(page.getByText('1 of 1')).toBeVisible();
});
