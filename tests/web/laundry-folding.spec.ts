/*
 * Folds laundry with strokes of the pointer and reads the piece, its colour and its layers from
 * the label of a button. The first test goes from a fresh basket to its second piece, with a
 * reload between two folds; the second lays down a save just before the end. Strokes are in pixels
 * of the 412 by 915 window, so its size must be set first.
 */
import type { Page } from '@playwright/test';
import { expect, stored, stroke, test, uncovered } from './app';

const piece = (page: Page, text: string | RegExp) => page.getByRole('button', { name: text });

test('a towel is folded once, still lies so after a reload, and goes onto the pile; the next one comes', async ({ page }) => {
  test.slow();
  await page.setViewportSize({ width: 412, height: 915 });
  await page.goto('/play/laundry-folding');
  await expect(piece(page, 'Piece 1 of 12, rose towel: flat')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await stroke(page, [206, 780], [206, 440]);
  await expect(piece(page, 'Piece 1 of 12, rose towel: 2 layers')).toBeVisible({ timeout: 20_000 });
  await page.waitForTimeout(600); // what changes is kept together
  await page.reload();
  await expect(piece(page, 'Piece 1 of 12, rose towel: 2 layers')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await stroke(page, [320, 620], [50, 620]);
  await expect(piece(page, 'Piece 2 of 12, cream face cloth: flat')).toBeVisible({ timeout: 20_000 });
});

test('the last piece brings the cat, and the next basket is full', async ({ page }) => {
  test.slow();
  await page.setViewportSize({ width: 412, height: 915 });
  // Eleven entries for the eleven pieces before this one. The piece counts from 0, so 11 is shown
  // as Piece 12 of 12, and its two creases make 1, 2, then 4 layers.
  const stack = [4, 4, 3, 0, 4, 6, 0, 4, 3, 0, 4];
  const save = {
    basket: 0,
    piece: 11,
    stack,
    creases: [
      [0, 1, 0],
      [1, 0, 0],
    ],
    ball: 0,
    paired: [],
  };
  await page.addInitScript((text) => {
    // An init script runs at every load. The mark lets it lay the save only once in this tab, so a
    // later load would not overwrite what was played since.
    if (!sessionStorage.getItem('laid')) localStorage.setItem('file:/documents/godot-inbox/saves/laundry_folding.json', text);
    sessionStorage.setItem('laid', 'yes');
  }, JSON.stringify(save));
  await page.goto('/play/laundry-folding');
  await expect(piece(page, 'Piece 12 of 12, sage bath towel: 4 layers')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await stroke(page, [206, 700], [206, 540]);
  await expect(piece(page, 'Everything is folded. The grey cat sleeps on the pile.')).toBeVisible({ timeout: 20_000 });
  await page.getByRole('button', { name: 'Next basket' }).click({ timeout: 60_000 });
  // The pattern leaves the colour open and asks only for a flat towel.
  await expect(piece(page, /^Piece 1 of 12, .* towel: flat$/)).toBeVisible({ timeout: 20_000 });
  await page.getByRole('button', { name: 'Close' }).click();
  await expect.poll(async () => JSON.stringify(await stored(page))).toContain('"laundry-folding"');
});
