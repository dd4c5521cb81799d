/*
 * Plays the opening of a game against the dog, reloads it, empties the board and takes that back.
 * The board is read from the labels of its seven columns, which name the owner of each disc.
 * `read` joins them into one text that serves as a snapshot, so the position after the reload and
 * after the undo can be compared with the one before.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

const columns = (page: Page) => page.getByRole('button', { name: /^Column \d of 7:/ });
const read = (page: Page) => columns(page).evaluateAll((all) => all.map((column) => column.getAttribute('aria-label') ?? '').join('\n'));
/**
 * Counts the owners named in the labels; an empty board gives no match and so 0.
 */
const discs = async (page: Page) => (await read(page)).match(/you|dog/g)?.length ?? 0;

const open = async (page: Page) => {
  await page.goto('/play/connect-four');
  await expect(columns(page)).toHaveCount(7, { timeout: 60_000 });
};

test('the dog answers a hand and a key, the game goes on after a reload, and the bar empties the board', async ({ page }) => {
  test.setTimeout(240_000);
  await open(page);
  const { x, y, width } = (await columns(page).nth(2).boundingBox()) ?? { x: 0, y: 0, width: 0 };
  // A click may come before the game takes it, so it is repeated until a disc is seen. It goes to
  // a point on the screen, as a hand would, and not to the column's button.
  await expect(async () => {
    await page.mouse.click(x + width / 2, y + 60);
    await expect.poll(() => discs(page), { timeout: 3000 }).toBeGreaterThan(0);
  }).toPass({ timeout: 60_000 });
  // The player's disc and the dog's answer make 2, and the next exchange makes 4. Waiting for the
  // answer leaves the turn with the player.
  await expect.poll(() => discs(page), { timeout: 60_000 }).toBe(2);
  await columns(page).nth(5).press('Enter');
  await expect.poll(() => discs(page), { timeout: 60_000 }).toBe(4);
  const before = await read(page);

  await page.reload();
  await expect(columns(page)).toHaveCount(7, { timeout: 60_000 });
  expect(await read(page)).toBe(before);

  await page.getByRole('button', { name: /^Pull the bar/ }).press('Enter');
  await expect(page.getByText('The board is empty.')).toBeAttached({ timeout: 60_000 });
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect.poll(() => read(page)).toBe(before);
});
