/*
 * Checks that the focus timer goes by the clock and not by being watched, and that the self-care
 * wheel counts one landing once. Time is moved by hand through the page's clock, while the page is
 * hidden or the timer is closed, and the saved state then tells when a phase ended. Both tests use
 * hurried double taps, which must act once.
 */
import type { Page } from '@playwright/test';
import { button, expect, press, stored, test } from './app';
import { tapTwice } from './fingers';

const MINUTE = 60_000;

const turn = (page: Page, state: 'hidden' | 'visible') =>
  page.evaluate((state) => {
    // The browser's own value cannot be assigned, so a property on the document covers it. It is
    // configurable because the second call defines it again, and the event has to be sent by hand.
    Object.defineProperty(document, 'visibilityState', { value: state, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, state);

const timer = async (page: Page) => (await stored(page))['ombri.save.focus-timer'];

test.use({ stored: { 'ombri.settings': { onboarded: true } } });

test('a focus phase ends while the page is hidden, and its break while the timer is closed', async ({ page }) => {
  await page.goto('/play/focus-timer');
  await page.getByLabel('Task name').fill(' Letter to Ada ');
  await tapTwice(button(page, 'Start')); // starts it once
  await expect(page.getByText('24:59')).toBeVisible();

  await turn(page, 'hidden');
  // The phase takes 25 minutes, so it ends about 15 minutes before the page is seen again.
  await page.clock.fastForward(40 * MINUTE);
  await turn(page, 'visible');
  await expect(page.getByRole('heading', { name: 'Session complete' })).toBeVisible();
  await expect(page.getByText('25 focused minutes on “Letter to Ada”.')).toBeVisible();
  await press(page, 'Start short break');
  await expect(page.getByText('4:59')).toBeVisible(); // all of it, however late it began
  await expect(page.getByLabel('Today 25m, Sessions 1, Streak 1d')).toBeVisible();
  await expect.poll(async () => (await timer(page))?.endAt).toBeGreaterThan(0);

  await page.goto('/');
  // One minute more than the break lasts, spent on another page.
  await page.clock.fastForward(6 * MINUTE);
  await page.goto('/play/focus-timer');
  await expect(page.getByText('Break over — ready when you are')).toBeVisible();
  await expect(page.getByText('25:00')).toBeVisible();
  await expect.poll(async () => (await timer(page))?.phase).toBe('focus');
  const began = new Date('2026-03-08T08:30:00+01:00').getTime();
  const { log, days, cycle } = (await timer(page)) as { log: { at: number }[]; days: object; cycle: number };
  expect(log).toEqual([{ at: expect.any(Number), task: 'Letter to Ada', min: 25 }]);
  // From 8:30, 25 minutes of focus end at about 8:55, within the 27 allowed. A time taken on
  // return would lie at least 40 minutes after the start.
  expect(log[0].at - began).toBeLessThan(27 * MINUTE); // when it ended, not when somebody looked
  expect({ days, cycle }).toEqual({ days: { '2026-03-08': 25 }, cycle: 1 });
});

test('the self-care wheel lands, and one landing is taken on once', async ({ page }) => {
  await page.goto('/play/self-care-wheel');
  await press(page, 'Spin');
  await expect(button(page, 'Spinning…')).toBeDisabled();
  await expect(button(page, "I'll do it")).toBeVisible({ timeout: 30_000 });
  await page.waitForTimeout(450);
  await button(page, "I'll do it").dblclick();
  await expect(page.getByRole('heading', { name: 'Enjoy it' })).toBeVisible();
  await expect(page.getByLabel('Done today 1')).toBeVisible();
  await press(page, 'Done');

  // A touch on a wheel at rest chooses nothing; one that lets go of it does.
  const wheel = page.getByRole('slider', { name: 'Self-care wheel. Flick to spin.' });
  await wheel.click({ position: { x: 100, y: 150 } });
  await expect(page.getByText('1 done today · 1/60 tried')).toBeVisible();
  const box = await wheel.boundingBox();
  if (!box) throw new Error('The wheel has no place');
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2 + 8];
  await page.mouse.move(x + 100, y);
  await page.mouse.down();
  // From (100, 0) to (80, 60) seen from the centre: both are 100 away, so the finger follows the
  // rim by about 37 degrees.
  await page.mouse.move(x + 80, y + 60, { steps: 8 });
  // Held still before it lets go, so the release itself carries no swing.
  await page.waitForTimeout(400);
  await page.mouse.up();
  await press(page, 'Skip');
  await expect(page.getByText(/^Swapped for “.+”$/)).toBeVisible();
  const record = async () => (await stored(page))['ombri.save.self-care-wheel'];
  await expect.poll(async () => (await record())?.skipped).toBe(1);
  // Lists must match in length here too: the skipped landing is added neither to done nor to
  // tried.
  expect(await record()).toMatchObject({ done: [{}], tried: [expect.any(Number)] });
});
