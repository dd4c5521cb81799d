/*
 * Lights one square of the tone matrix by mouse and keyboard, listens for its sound, and checks
 * that it outlasts a reload and a change of loop. A square's name carries its state, so a lookup
 * by exact name is also a check of that state.
 */
import type { Page } from '@playwright/test';
import { expect, test, uncovered } from './app';
import { levels, listen } from './listen';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

const square = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function tap(page: Page, name: string) {
  // The mouse clicks at a point on the page, so whatever lies on top there receives the tap, as
  // with a finger.
  const { x, y, width, height } = (await square(page, name).boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  await page.mouse.click(x + width / 2, y + height / 2);
}

test('squares are lit and heard, also after a reload, and loops lie side by side', async ({ page }) => {
  test.slow();
  await listen(page);
  await page.goto('/play/tone-matrix');
  await expect(square(page, 'High D, column 8, dark')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await tap(page, 'High D, column 8, dark');
  await tap(page, 'High D, column 8, lit');
  await expect(square(page, 'High D, column 8, dark')).toBeVisible();
  // The keyboard goes one state further than the tap: a tap turned the lit square dark, but Enter
  // takes it from lit to every 2nd round.
  await square(page, 'High D, column 8, dark').press('Enter');
  await square(page, 'High D, column 8, lit').press('Enter');
  await expect(square(page, 'High D, column 8, every 2nd round')).toBeVisible();
  await page.waitForTimeout(3000); // what the taps themselves sounded has gone
  // The loudest of the measured levels counts. It is polled because the square sounds for just a
  // part of the time.
  await expect.poll(async () => Math.max(...(await levels(page)).map(({ level }) => level))).toBeGreaterThan(0.01);

  await page.reload();
  await expect(square(page, 'High D, column 8, every 2nd round')).toBeVisible({ timeout: 30_000 });
  // At 1 of 1 there is no next loop, so a second one is begun, with the same square dark. Going
  // back must find the first as it was left.
  await page.getByRole('button', { name: 'Next loop, now 1 of 1' }).press('Enter');
  await expect(square(page, 'High D, column 8, dark')).toBeVisible();
  await page.getByRole('button', { name: 'Previous loop, now 2 of 2' }).press('Enter');
  await expect(square(page, 'High D, column 8, every 2nd round')).toBeVisible();
});
