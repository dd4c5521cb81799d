/*
 * Pushes the domes of a board one at a time and in rows, then turns the board over. Where to touch
 * is taken from the boxes of the named domes, so the strokes follow the layout, and the names also
 * tell what is in and what is out.
 */
import type { Page } from '@playwright/test';
import { expect, stored, stroke, test, uncovered } from './app';

const named = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

/** Where a dome stands on the screen. */
async function middleOf(page: Page, dome: number) {
  // The name is matched in part, so a dome is found whether it is in or out.
  const box = await named(page, `Dome ${dome} of 16`).boundingBox();
  if (!box) throw new Error(`There is no dome ${dome}`);
  return [box.x + box.width / 2, box.y + box.height / 2] as const;
}

test('domes are pushed singly and in rows, stay in over a reload, and jump out when the board is turned', async ({ page }) => {
  test.slow();
  await page.goto('/play/pop-it');
  await expect(named(page, 'Dome 6 of 16, out')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await page.mouse.click(...(await middleOf(page, 6)));
  await expect(named(page, 'Dome 6 of 16, in')).toBeVisible();

  await page.reload();
  await expect(named(page, 'square, front: 1 of 16 in')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  // Rows of four: 1 to 4, 5 to 8 and so on. Dome 6 is in already, and the stroke across it must
  // leave it so.
  for (const first of [1, 5, 9, 13]) {
    await stroke(page, await middleOf(page, first), await middleOf(page, first + 3));
  }
  await expect(named(page, 'square, front: all in')).toBeVisible();
  await expect(page.getByText('All in. Turn it over.')).toBeVisible();

  const [right, y] = await middleOf(page, 8);
  const [left] = await middleOf(page, 5);
  // Runs along the second row from dome 8 back to 5. With all domes in, such a stroke turns the
  // board.
  await stroke(page, [right, y], [left, y]);
  await expect(named(page, 'square, back: 0 of 16 in')).toBeVisible();

  await page.getByRole('button', { name: 'Close' }).click();
  await expect.poll(async () => JSON.stringify(await stored(page))).toContain('"pop-it"');
});
