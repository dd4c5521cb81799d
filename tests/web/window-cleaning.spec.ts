/*
 * Foams a window, wipes it in strips with a reload in between, and moves on to the next one. The
 * button that stands for the glass tells the state in its name, and the strokes are given in page
 * coordinates, so they depend on the viewport set at the start.
 */
import type { Page } from '@playwright/test';
import { expect, stored, stroke, test, uncovered } from './app';

const glass = (page: Page, text: string | RegExp) => page.getByRole('button', { name: text });

test('a window gets its foam, is left half wiped, and is clear after a reload; then comes the next', async ({ page }) => {
  test.slow();
  await page.setViewportSize({ width: 412, height: 915 });
  await page.goto('/play/window-cleaning');
  await expect(glass(page, 'Window 1, the cottage by the sea: dirty.')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  // A zigzag between x 42 and 370 in steps of 41, from y 140 down to 140 + 41 × 14 = 714, which
  // covers the pane in one stroke.
  await stroke(page, [42, 110], ...Array.from({ length: 15 }, (_, n) => [n % 2 ? 42 : 370, 140 + 41 * n] as const));
  await expect(glass(page, /^Window 1, .*: full of foam\.$/)).toBeVisible({ timeout: 20_000 });

  const down = (x: number) => stroke(page, [x, 120], [x, 400], [x, 750]);
  await down(100);
  await page.waitForTimeout(600); // what changes is kept together
  await page.reload();
  await expect(glass(page, /^Window 1, .*: full of foam\.$/)).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  // Only these two strips are wiped after the reload. The window gets clear because the strip at
  // 100 was kept, although the label still said it was full of foam.
  await down(235);
  await down(330);
  await expect(glass(page, /^Window 1, .*: clear\. A gull lands on the sill\.$/)).toBeVisible({ timeout: 20_000 });

  await page.getByRole('button', { name: 'Next window' }).click();
  await expect(glass(page, 'Window 2, the cabin in the mountains: dirty.')).toBeVisible({ timeout: 20_000 });
  await page.getByRole('button', { name: 'Close' }).click();
  await expect.poll(async () => JSON.stringify(await stored(page))).toContain('"window-cleaning"');
});
