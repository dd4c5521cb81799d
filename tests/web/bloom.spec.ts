/*
 * Plays the horn by touch and by keyboard and checks that its notes outlast a reload. The horn's
 * state is read from its accessible name, which counts open petals and notes. Sound is measured
 * apart from that, through `listen` and `levels`.
 */
import type { Page } from '@playwright/test';
import { expect, test, uncovered } from './app';
import { levels, listen } from './listen';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

const horn = (page: Page, stands: string) => page.getByRole('button', { name: `Horn, ${stands}` });

/**
 * Clicks with the mouse at the middle of the groove's box, so the touch lands on whatever lies on
 * top there, as a finger's would.
 */
async function touch(page: Page, groove: string) {
  const place = await page.getByRole('button', { name: `Groove ${groove} of 8` }).boundingBox();
  const { x, y, width, height } = place ?? { x: 0, y: 0, width: 0, height: 0 };
  await page.mouse.click(x + width / 2, y + height / 2);
}

test('touches open the horn and go round, also after a reload, and a keyboard plays too', async ({ page }) => {
  test.slow();
  await listen(page);
  await page.goto('/play/bloom');
  await expect(horn(page, 'closed')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await touch(page, '2');
  await expect(horn(page, '1 of 8 petals open, 1 note goes round')).toBeVisible();
  // The loudest level is polled, as a note needs time to sound; the name alone would not prove
  // that anything is heard.
  await expect.poll(async () => Math.max(...(await levels(page)).map(({ level }) => level))).toBeGreaterThan(0.01);
  await touch(page, '7');
  await expect(horn(page, '2 of 8 petals open, 2 notes go round')).toBeVisible();

  await page.reload();
  await expect(horn(page, '2 of 8 petals open, 2 notes go round')).toBeVisible({ timeout: 30_000 });
  // The two saved notes are still there, so this key press makes three.
  await page.getByRole('button', { name: 'Groove 1 of 8, lowest' }).press('Enter');
  await expect(horn(page, '3 of 8 petals open, 3 notes go round')).toBeVisible();
});
