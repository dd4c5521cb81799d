/*
 * Pours water between glasses and reads the outcome from their accessible names. The first test
 * pours by pointer and by keyboard, reloads, and takes both pours back; the second puts an almost
 * finished game into the save and lets hints complete it. Both begin with open, which also lets
 * the game write the save that the second test edits.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

/**
 * The colon ends the number, so glass 1 is not mistaken for glass 10.
 */
const glass = (page: Page, n: number) => page.getByRole('button', { name: new RegExp(`^Glass ${n}:`) });

const open = async (page: Page) => {
  await page.goto('/play/water-sort');
  await expect(glass(page, 1)).toBeVisible({ timeout: 60_000 });
};

test('water is poured by touch and as a list, and stands there after a reload', async ({ page }) => {
  test.setTimeout(240_000);
  await open(page);
  const mixed = (await glass(page, 1).getAttribute('aria-label')) ?? '';
  await glass(page, 1).click();
  // The first tap just picks the glass up; the tap on another one pours.
  await expect(glass(page, 1)).toHaveAttribute('aria-pressed', 'true');
  await glass(page, 5).click();
  await expect(glass(page, 5)).not.toHaveAccessibleName('Glass 5: empty');
  await glass(page, 2).press('Enter');
  await glass(page, 6).press('Enter');
  await expect(glass(page, 6)).not.toHaveAccessibleName('Glass 6: empty');

  await page.reload();
  await expect(glass(page, 6)).not.toHaveAccessibleName('Glass 6: empty', { timeout: 60_000 });
  // The history outlives the reload: the first undo empties glass 6, the second gives glass 1 its
  // old contents.
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(glass(page, 6)).toHaveAccessibleName('Glass 6: empty');
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(glass(page, 1)).toHaveAccessibleName(mixed);
});

/** Two pours before the end. */
const NEARLY = {
  start: [[3, 3, 5, 5], [2, 5, 5, 1], [2, 1, 2, 2], [3, 3, 1, 1], [], []],
  moves: [
    [0, 5, 2],
    [3, 4, 2],
    [1, 4, 1],
    [1, 5, 2],
    [2, 1, 2],
    [2, 4, 1],
  ],
};

test('hints lead to the flowers, and then there are more glasses', async ({ page }) => {
  test.setTimeout(240_000);
  await open(page);
  // The game is left first, so that it cannot save its own state over the edited one.
  await page.goto('/');
  await page.evaluate((nearly) => {
    const key = Object.keys(localStorage).find((name) => name.endsWith('saves/water_sort.json')) ?? '';
    const saved = JSON.parse(localStorage.getItem(key) ?? '');
    // Replaces just the start and the moves; the other fields of the begun game stay.
    Object.assign(saved.begun[saved.kind], nearly);
    localStorage.setItem(key, JSON.stringify(saved));
  }, NEARLY);
  await open(page);
  const hint = page.getByRole('button', { name: 'Hint' });
  for (let pour = 0; pour < 2; pour++) {
    await hint.click();
    await page.getByRole('button', { name: 'Pour' }).click();
  }
  await expect(page.getByText(/Everything is sorted/)).toBeAttached();
  await page.getByRole('button', { name: 'New glasses' }).click({ timeout: 60_000 });
  // Freshly mixed glasses have none that is full of one colour, so the finished ones must be gone.
  await expect(page.getByRole('button', { name: /^Glass \d: full/ })).toHaveCount(0);
  await expect(hint).toBeVisible();
});
