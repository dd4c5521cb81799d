/*
 * Plays sudoku through the accessible names of its cells, which tell the place, the digit and the
 * notes. One test enters digits and a note by pointer and keyboard, reloads, and undoes them; the
 * other edits the save so that one cell is left, then lets a hint finish the board. Both start
 * with open, which waits for the digit buttons, and allow long timeouts for loading.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

const open = async (page: Page) => {
  await page.goto('/play/sudoku');
  await expect(page.getByRole('button', { name: 'Put in 1' })).toBeVisible({ timeout: 60_000 });
};

const cellNames = (page: Page) => page.getByRole('button', { name: /^Row \d, column \d:/ });

test('a board is played by touch and as a list, and goes on after a reload', async ({ page }) => {
  test.setTimeout(240_000);
  await open(page);
  await expect(cellNames(page)).toHaveCount(81);
  const names = await cellNames(page).evaluateAll((cells) => cells.map((cell) => cell.getAttribute('aria-label') ?? ''));
  // Keeps just the place, such as "Row 1, column 3", of the cells that start empty. The name
  // changes with play, so a cell is looked up again by its place.
  const empty = names.filter((name) => name.endsWith('empty')).map((name) => name.replace(': empty', ''));
  const cell = (place: string) => page.getByRole('button', { name: new RegExp(`^${place}:`) });

  // With a finger: a number, and a note that is held.
  await cell(empty[0]).click();
  await page.getByRole('button', { name: 'Put in 5' }).click();
  // The end of the pattern is left open, since more may follow the digit in the name.
  await expect(cell(empty[0])).toHaveAccessibleName(new RegExp(`^${empty[0]}: 5`));
  await cell(empty[1]).click();
  // Holding the button for 700 ms writes a note instead of a digit: the cell still counts as
  // empty.
  await page.getByRole('button', { name: 'Put in 3' }).click({ delay: 700 });
  await expect(cell(empty[1])).toHaveAccessibleName(`${empty[1]}: empty, noted 3`);

  // As a list, without one.
  await cell(empty[2]).press('Enter');
  await page.getByRole('button', { name: 'Put in 7' }).press('Enter');
  await expect(cell(empty[2])).toHaveAccessibleName(new RegExp(`^${empty[2]}: 7`));

  await page.reload();
  await expect(cell(empty[2])).toHaveAccessibleName(new RegExp(`^${empty[2]}: 7`), { timeout: 60_000 });
  await expect(cell(empty[1])).toHaveAccessibleName(`${empty[1]}: empty, noted 3`);

  // Undo goes backwards, so the cells come in the reverse of the order in which they were filled.
  // It works after the reload, which shows that the history of moves is saved along with the
  // board.
  for (const left of [empty[2], empty[1], empty[0]]) {
    await page.getByRole('button', { name: 'Undo' }).click();
    await expect(cell(left)).toHaveAccessibleName(`${left}: empty`);
  }
});

/** Leaves one tile to be laid on the board that is kept. */
const fillAllButOne = (page: Page) =>
  page.evaluate(() => {
    const key = Object.keys(localStorage).find((name) => name.endsWith('saves/sudoku.json')) ?? '';
    const saved = JSON.parse(localStorage.getItem(key) ?? '');
    const board = saved.begun[saved.kind].start;
    // A 0 in given marks an empty cell. The first such cell stays open, and the others get their
    // digit from the solution.
    const last = board.given.indexOf(0);
    board.given = board.solution.map((digit: number, cell: number) => (cell === last ? 0 : digit));
    localStorage.setItem(key, JSON.stringify(saved));
  });

test('a hint leads to the last tile, and tea is served', async ({ page }) => {
  test.setTimeout(240_000);
  await open(page);
  // Leaves the game before its save is edited, so that no running board can write over the change.
  // The start page shares the same localStorage.
  await page.goto('/');
  await fillAllButOne(page);
  await open(page);
  await cellNames(page).first().click();
  await page.getByRole('button', { name: 'Hint' }).click();
  // The hint is given in steps; after two more of them it names the digit.
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('button', { name: 'More' }).click();
  // Reads the digit out of the sentence, so "The 7 goes here." leads to the button "Put in 7".
  const digit = (await page.getByText(/^The \d goes here\.$/).textContent())?.match(/\d/)?.[0];
  await page.getByRole('button', { name: `Put in ${digit}` }).click();
  await expect(page.getByText(/Tea is served/)).toBeAttached();
  await page.getByRole('button', { name: 'New board' }).click();
  await expect(page.getByRole('button', { name: 'Hint' })).toBeVisible();
  await page.getByRole('button', { name: 'Boards' }).click();
  await page.getByRole('button', { name: /^Deep/ }).click();
  await expect(page.getByRole('button', { name: 'Put in 1' })).toBeVisible();
  // count does not wait by itself, so it is polled until the new board has replaced the old one.
  // More than 50 empty cells means fewer than 31 given ones.
  await expect.poll(() => page.getByRole('button', { name: /: empty$/ }).count(), { timeout: 15_000 }).toBeGreaterThan(50);
});
