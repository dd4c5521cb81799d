/*
 * Measures what the sounds page really plays, as levels over time, and derives the length of fades
 * and the smoothness of a loop from them. The usual path is to start the noise, take its full
 * level, cause a fade and compare the moments at which it passed fixed shares of that level.
 * Because sound arrives while the test looks, the measurements are repeated until they fit.
 */
import type { Page } from '@playwright/test';
import { button, expect, test } from './app';
import { swipeUp } from './fingers';
import { type Level, levels, listen } from './listen';

/** White noise is equally loud at all times, so that each change of its level is one of ours. */
async function playNoise(page: Page) {
  await listen(page);
  await page.goto('/sounds');
  await page.getByRole('switch', { name: 'White Noise' }).click();
}

/**
 * No steps give 0 / 0, which is NaN and passes none of the comparisons made with it, so the
 * callers go on looking.
 */
const mean = (steps: Level[]) => steps.reduce((sum, { level }) => sum + level, 0) / steps.length;

/** The level once the sound has come in. */
async function fullLevel(page: Page) {
  let full = 0;
  await expect(async () => {
    // The first and the last 50 steps must agree to within 0.05 of their ratio. While the sound is
    // still coming in, the last ones are louder and the look is repeated.
    const steps = await levels(page);
    full = mean(steps.slice(-50));
    expect(full).toBeGreaterThan(0.001);
    expect(mean(steps.slice(0, 50)) / full).toBeCloseTo(1, 1);
  }).toPass();
  return full;
}

/** Waits for a fade, and gives the moments at which it had done a quarter and three quarters of its way. */
async function fade(page: Page, full: number, way: 'in' | 'out') {
  const [first, last] = way === 'in' ? [0.25, 0.75] : [0.75, 0.25];
  let moments = { first: 0, last: 0 };
  await expect(async () => {
    const steps = await levels(page);
    // Gives -1 while the level has not been passed, and 0 if it was passed before these steps
    // began. Asking for more than 0 makes sure that the crossing itself was heard.
    const passed = (share: number) => steps.findIndex(({ level }) => (way === 'in' ? level > share * full : level < share * full));
    expect(passed(first)).toBeGreaterThan(0);
    expect(passed(last)).toBeGreaterThan(passed(first));
    moments = { first: steps[passed(first)].at, last: steps[passed(last)].at };
  }).toPass({ intervals: [100] });
  return moments;
}

test('a scroll that begins on the slider of a sound leaves the sound off', async ({ page }) => {
  await page.goto('/sounds');
  await page.getByRole('switch', { name: /^Delta/ }).click();
  const rain = page.getByRole('switch', { name: 'Rain', exact: true }).last();
  const slider = page.getByRole('slider', { name: 'Rain volume', exact: true });
  await swipeUp(slider);
  await expect(rain).not.toBeChecked();
  await slider.tap();
  await expect(rain).toBeChecked();
});

test('a loop begins anew without a gap', async ({ page }) => {
  await playNoise(page);
  await expect(async () => {
    const seam = (await page.evaluate(() => window.seamAt)) ?? Infinity;
    // With the seam at 10 s, the steps from 9.8 to 10.2 count, and more than 390 of them are
    // needed. Until a seam is known it is Infinity, no step is near it, and the look is repeated.
    const around = (await levels(page, 1)).filter(({ at }) => Math.abs(at - seam) < 0.2);
    expect(around.length).toBeGreaterThan(390);
    // A gap would show as a step close to silence, far below the mean.
    expect(Math.min(...around.map(({ level }) => level))).toBeGreaterThan(0.4 * mean(around));
  }).toPass();
});

test('the mix fades out in 500 ms and in in 400', async ({ page }) => {
  await playNoise(page);
  const full = await fullLevel(page);
  await button(page, 'Pause mix').click();
  const out = await fade(page, full, 'out');
  // From three quarters down to one quarter is half the way, so a fade of 500 ms takes 0.25 s for
  // it; one of 400 ms takes 0.2.
  expect(Math.abs(out.last - out.first - 0.25)).toBeLessThan(0.05);

  // Silence must be complete first, or the fade in would not start from nothing.
  await expect.poll(async () => mean(await levels(page))).toBe(0);
  await button(page, 'Play mix').click();
  const back = await fade(page, full, 'in');
  expect(Math.abs(back.last - back.first - 0.2)).toBeLessThan(0.05);
});

test('the sleep timer fades the mix out at its minute while no script timer runs', async ({ page }) => {
  await playNoise(page);
  await button(page, 'Set sleep timer').click();
  await button(page, '15 minutes').click();
  const endsAt = (await page.evaluate(() => Date.now())) + 15 * 60_000;
  const full = await fullLevel(page);

  // The script's clock stops three seconds before the end. Coming back to the app looks at it once more.
  await page.clock.pauseAt(endsAt - 3000);
  const [before, after] = await page.evaluate(() => {
    const now = () => window.heard(20).at(-1)?.at ?? 0;
    const before = now();
    for (const state of ['hidden', 'visible']) {
      // `visibilityState` cannot be assigned, so the document gets a property of its own that
      // hides the built-in one. The event then makes the page look at it.
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }
    return [before, now()]; // a busy machine takes a while for this
  });
  const { first, last } = await fade(page, full, 'out');
  // The fade was due three seconds after a moment between `before` and `after`. With 100 and
  // 100.5, its first mark must fall between 102.8 and 103.95.
  expect(first).toBeGreaterThan(before + 3 - 0.2);
  expect(first).toBeLessThan(after + 3 + 0.45);
  expect(Math.abs(last - first - 0.25)).toBeLessThan(0.05);
  await expect(button(page, 'Play mix')).toBeVisible();
  await expect(button(page, 'Set sleep timer')).toBeVisible();
});
