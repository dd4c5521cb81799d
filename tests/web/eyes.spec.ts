/*
 * Follows a timer for eye breaks through one full round and goes through the nine exercises that
 * lead to it. Time is moved on the page's clock, while the bells are heard through `levels`, which
 * needs `listen` to be called before the page opens. `rings` and `quiet` take turns, so that each
 * bell is told from the one before.
 */
import type { Page } from '@playwright/test';
import { button, expect, press, stored, test } from './app';
import { levels, listen } from './listen';

test.use({ viewport: { width: 360, height: 640 }, stored: { 'ombri.settings': { onboarded: true } } });

const says = (page: Page, text: string | RegExp) => expect(page.getByText(text, { exact: true }).last()).toBeInViewport(); // what leaves may still be fading
/**
 * The 0 keeps the result at a number below the threshold when there are no levels yet, so the poll
 * goes on waiting.
 */
const rings = (page: Page) =>
  expect.poll(async () => Math.max(0, ...(await levels(page)).map(({ level }) => level))).toBeGreaterThan(0.001);
/**
 * No levels at all give minus infinity here and so count as quiet. The limit is half of the one
 * for ringing, which keeps a fading bell from passing as both.
 */
const quiet = (page: Page) =>
  expect.poll(async () => Math.max(...(await levels(page)).map(({ level }) => level)), { timeout: 15_000 }).toBeLessThan(0.0005);

test('a break for the eyes rings, counts, and leads to the next interval', async ({ page }) => {
  await listen(page);
  await page.goto('/play/eye-relax');
  await page.getByRole('tab', { name: '20-20-20 breaks' }).click();
  await says(page, '20:00');
  await says(page, '0 breaks today');
  await page.waitForTimeout(500); // nor is the second tap of a hurried finger taken for a start
  await button(page, 'Start focus timer').click();
  await says(page, 'Next eye break in');

  await page.clock.fastForward('20:00');
  await says(page, 'Look at something about 20 feet (6 m) away');
  // The countdown may have lost some seconds by now, so 20 down to 10 is accepted.
  await expect(page.getByText(/^(20|1\d)$/)).toBeInViewport();
  await rings(page);
  // The first bell must have died away, or it would be taken for the one that ends the break.
  await quiet(page);

  await page.clock.fastForward(20_000);
  await says(page, 'Next eye break in');
  // With the 20 seconds over, the next interval starts by itself, without another press.
  await says(page, /^(20:00|19:5\d)$/);
  await says(page, '1 break today');
  await rings(page);
  await page.clock.fastForward(1000);
  expect((await stored(page))['ombri.save.eye-relax']).toMatchObject({ breaks: 1, today: 1, day: '2026-03-08' });

  await button(page, 'Break now').click();
  await says(page, 'Eye break');
  await page.waitForTimeout(500); // what has just appeared passes over a hurried second tap
  await button(page, 'Stop timer').click();
  await says(page, '20:00');
  // The break was stopped before its end, so the count stays at 1.
  await says(page, '1 break today');
});

test('nine exercises lead to the break timer', async ({ page }) => {
  await page.goto('/play/eye-relax');
  await button(page, 'Begin').click();
  const names = ['Soft Blinks', 'Side to Side', 'Up and Down', 'Diagonals', 'Circles', 'Figure Eight', 'Near and Far', 'Palming'];
  // Eight names and the last one make nine, and the ninth press leads to the closing page.
  for (const name of [...names, 'Look Far Away']) {
    await says(page, name);
    await press(page, 'Next exercise');
  }
  await says(page, 'Eyes refreshed');
  await button(page, 'Start 20-20-20 timer').click();
  await says(page, 'Next eye break in');
  await page.getByRole('tab', { name: 'Eye exercises' }).click();
  // The start button must fit wholly into the small screen after coming back from the timer.
  await expect(button(page, 'Begin')).toBeInViewport({ ratio: 1 });
});
