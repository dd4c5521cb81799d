/*
 * Draws on a disc that repeats each stroke around its middle, and checks the number, colour and
 * shape of the copies in the label of the image. The drawing goes through a reload, an undo and a
 * change of discs, and has to come back each time as it was left.
 */
import type { Page } from '@playwright/test';
import { expect, stroke, test, uncovered } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } }, viewport: { width: 412, height: 915 } });

const disc = (page: Page, name: string | RegExp) => page.getByRole('img', { name });

/** A place, seen from the middle of the disc. */
const at = (x: number, y: number) => [206 + x, 361 + y] as const;

test('a line becomes twelve petals, stays over a reload, is taken back, and stands on the shelf', async ({ page }) => {
  test.setTimeout(180_000);
  await page.goto('/play/mandala-draw');
  await expect(disc(page, 'Empty disc')).toBeVisible({ timeout: 60_000 });
  await uncovered(page);
  // From (206, 321) up to (206, 251), that is 40 to 110 px above the middle.
  await stroke(page, at(0, -40), at(0, -110));
  await expect(disc(page, 'Disc with 12 Peony petals')).toBeVisible();
  await page.getByRole('radio', { name: 'Honey' }).click();
  // The button names the present number; pressing it moves on from 12 to 24, as the beads show.
  await page.getByRole('button', { name: '12 copies of each line' }).click();
  // A stroke of a single point is a tap, and sets one bead with its copies.
  await stroke(page, at(60, -130));
  await expect(disc(page, 'Disc with 24 Honey beads, 12 Peony petals')).toBeVisible();

  await page.reload();
  await expect(disc(page, 'Disc with 24 Honey beads, 12 Peony petals')).toBeVisible({ timeout: 60_000 });
  await uncovered(page);
  // One undo removes all 24 beads, since they came from one touch, and it works on a stroke made
  // before the reload.
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(disc(page, 'Disc with 12 Peony petals')).toBeVisible();

  await page.getByRole('button', { name: 'Discs' }).click();
  await page.getByRole('button', { name: 'New disc' }).click();
  await expect(disc(page, 'Empty disc')).toBeVisible();
  await page.getByRole('button', { name: 'Discs' }).click();
  // Without exact, the name would also match a longer one such as "disc 10".
  await page.getByRole('button', { name: 'disc 1', exact: true }).click();
  await expect(disc(page, 'Disc with 12 Peony petals')).toBeVisible();
  await page.getByRole('button', { name: 'Turn' }).click();
  await page.getByRole('button', { name: 'Close' }).first().click();
});
