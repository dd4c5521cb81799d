import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { levels, listen } from './listen';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** White noise is equally loud at all times, so that each change of its level is one of ours. */
async function playNoise(page: Page) {
  await listen(page);
  await page.goto('/sounds');
  await page.getByRole('switch', { name: 'White Noise' }).click();
}

/** The level once it no longer changes. */
async function steadyLevel(page: Page) {
  const mean = async () => {
    const all = await levels(page);
    return all.reduce((sum, { level }) => sum + level, 0) / all.length;
  };
  let last = 0;
  await expect(async () => {
    const before = last;
    last = await mean();
    expect(last).toBeGreaterThan(0.001);
    expect(Math.abs(last / before - 1)).toBeLessThan(0.02);
  }).toPass({ intervals: [700] });
  return last;
}

/** Waits until the level has gone from one share of the full one to another, and gives the times of both on the audio clock. */
async function passage(page: Page, full: number, from: number, to: number) {
  const rising = to > from;
  const beyond = (share: number) => (step: { level: number }) => (rising ? step.level > share * full : step.level < share * full);
  let times = [0, 0];
  await expect(async () => {
    const steps = await levels(page);
    const start = steps.findIndex(beyond(from));
    const end = steps.findIndex(beyond(to));
    expect(start).toBeGreaterThan(0);
    expect(end).toBeGreaterThan(start);
    times = [steps[start].at, steps[end].at];
  }).toPass({ intervals: [50] });
  return times;
}

test('a loop begins anew without a gap', async ({ page }) => {
  await playNoise(page);
  await expect(async () => {
    const steps = await levels(page, 1);
    const seam = await page.evaluate(() => window.seamAt ?? 0);
    expect(steps[0].at).toBeLessThan(seam - 0.1);
    expect(steps.at(-1)?.at).toBeGreaterThan(seam + 0.1);
    const sorted = steps.map(({ level }) => level).sort((a, b) => a - b);
    expect(sorted[0]).toBeGreaterThan(0.4 * sorted[Math.floor(sorted.length / 2)]);
  }).toPass({ intervals: [50] });
});

test('the mix fades in within 400 ms and out within 500', async ({ page }) => {
  await playNoise(page);
  const full = await steadyLevel(page);
  await button(page, 'Pause mix').click();
  const [loud, quiet] = await passage(page, full, 0.9, 0.1);
  expect(quiet - loud).toBeCloseTo(0.8 * 0.5, 1);
  await page.waitForTimeout(700);
  await button(page, 'Play mix').click();
  const [begun, done] = await passage(page, full, 0.1, 0.9);
  expect(done - begun).toBeCloseTo(0.8 * 0.4, 1);
});

test('the sleep timer ends the mix while no script timer runs', async ({ page }) => {
  await playNoise(page);
  await button(page, 'Set sleep timer').click();
  await button(page, '15 minutes').click();
  const full = await steadyLevel(page);

  // Two seconds before the end the script's clock stops. Coming back to the app looks at it once more.
  const now = await page.evaluate(() => Date.now());
  await page.clock.pauseAt(now + 15 * 60_000 - 4000);
  const left = await page.evaluate(() => {
    const seconds = document.querySelector('[aria-label^="Sleep timer,"]')?.getAttribute('aria-label');
    for (const state of ['hidden', 'visible']) {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }
    return { seconds, at: window.heard().now };
  });
  console.log(left);
  const [begun, done] = await passage(page, full, 0.9, 0.1);
  console.log(begun - left.at, done - begun);
  await expect(button(page, 'Play mix')).toBeVisible();
  await expect(button(page, 'Set sleep timer')).toBeVisible();
});
