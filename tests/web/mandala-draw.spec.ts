import type { Page } from '@playwright/test';
import { expect, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } }, viewport: { width: 412, height: 915 } });

const disc = (page: Page, name: string | RegExp) => page.getByRole('img', { name });

/** Draws from one place to another, both seen from the middle of the disc. */
async function draw(page: Page, from: readonly [number, number], to = from) {
  const [x, y] = [206, 383];
  await page.mouse.move(x + from[0], y + from[1]);
  await page.mouse.down();
  if (to !== from) await page.mouse.move(x + to[0], y + to[1], { steps: 10 });
  await page.mouse.up();
}

test('a line becomes twelve petals, stays over a reload, is taken back, and stands on the shelf', async ({ page }) => {
  test.setTimeout(180_000);
  await page.goto('/play/mandala-draw');
  await expect(disc(page, 'Empty disc')).toBeVisible({ timeout: 60_000 });
  await page.waitForTimeout(1000); // the loading picture has gone
  await draw(page, [0, -40], [0, -110]);
  await expect(disc(page, 'Disc with 12 Peony petals')).toBeVisible();
  await page.getByRole('radio', { name: 'Honey' }).click();
  await page.getByRole('button', { name: '12 copies of each line' }).click();
  await draw(page, [60, -130]);
  await expect(disc(page, 'Disc with 24 Honey beads, 12 Peony petals')).toBeVisible();

  await page.reload();
  await expect(disc(page, 'Disc with 24 Honey beads, 12 Peony petals')).toBeVisible({ timeout: 60_000 });
  await page.waitForTimeout(1000);
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(disc(page, 'Disc with 12 Peony petals')).toBeVisible();

  await page.getByRole('button', { name: 'Discs' }).click();
  await page.getByRole('button', { name: 'New disc' }).click();
  await expect(disc(page, 'Empty disc')).toBeVisible();
  await page.getByRole('button', { name: 'Discs' }).click();
  await page.getByRole('button', { name: 'disc 1', exact: true }).click();
  await expect(disc(page, 'Disc with 12 Peony petals')).toBeVisible();
  await page.getByRole('button', { name: 'Turn' }).click();
  await page.getByRole('button', { name: 'Close' }).first().click();
});
