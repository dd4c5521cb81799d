/*
 * Plays three moves, a slide by finger, a slide by button and a breath, and takes them all back.
 * The board is compared as text, made of the labels of its four rows, and the text before each
 * move is kept for the undo at the end.
 */
import type { Page } from '@playwright/test';
import { expect, stroke, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

const rows = (page: Page) => page.getByRole('img', { name: /^Row \d:/ });
const read = (page: Page) => rows(page).evaluateAll((all) => all.map((row) => row.getAttribute('aria-label') ?? '').join('\n'));

const open = async (page: Page) => {
  await page.goto('/play/game-2048');
  await expect(rows(page)).toHaveCount(4, { timeout: 60_000 });
};

/** Slides until something has moved: a fresh board may lie at that wall already. */
const changed = async (page: Page, act: (way: number) => Promise<void>) => {
  const before = await read(page);
  // The second try goes the opposite way, and is left out once the board differs from before.
  for (let way = 0; way < 2 && (await read(page)) === before; way++) {
    await act(way);
    await page.waitForTimeout(300);
  }
  await expect.poll(() => read(page)).not.toBe(before);
};

test('blocks slide by hand and as a list, a breath takes the smallest, and the game goes on after a reload', async ({ page }) => {
  test.setTimeout(240_000);
  await open(page);
  const first = await read(page);

  await changed(page, async (way) => {
    const { x, y, width, height } = (await rows(page).nth(1).boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
    const [middle, line] = [x + width / 2, y + height];
    // First 60 to the left, then 60 to the right if nothing moved.
    await stroke(page, [middle, line], [middle + (way ? 60 : -60), line]);
  });
  const second = await read(page);
  await changed(page, (way) => page.getByRole('button', { name: way ? 'Slide up' : 'Slide down' }).press('Enter'));
  const third = await read(page);

  await page.reload();
  await expect(rows(page)).toHaveCount(4, { timeout: 60_000 });
  expect(await read(page)).toBe(third);

  await page.getByRole('button', { name: 'Breathe' }).click();
  await expect(page.getByText(/^All \ds are blown away\.$/)).toBeAttached({ timeout: 60_000 });
  const undo = page.getByRole('button', { name: 'Undo' });
  // The breath is undone first, then the two slides made before the reload, so the history must
  // outlive it as well.
  for (const before of [third, second, first]) {
    await undo.click();
    await expect.poll(() => read(page)).toBe(before);
  }
});
