import type { Page } from '@playwright/test';
import { expect, stored, test } from './app';

const MINUTE = 60_000;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** What has just appeared takes no press: it could be the second of a hurried finger. */
const press = async (page: Page, name: string) => {
  await page.waitForTimeout(450);
  await button(page, name).click();
};

const turn = (page: Page, state: 'hidden' | 'visible') =>
  page.evaluate((state) => {
    Object.defineProperty(document, 'visibilityState', { value: state, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, state);

const timer = async (page: Page) => (await stored(page))['ombri.save.focus-timer'];

test.use({ stored: { 'ombri.settings': { onboarded: true } } });

test('a focus phase ends while the page is hidden, and its break while the timer is closed', async ({ page }) => {
  await page.goto('/play/focus-timer');
  await page.getByLabel('Task name').fill(' Letter to Ada ');
  await press(page, 'Start');
  await expect(page.getByText('24:59')).toBeVisible();

  await turn(page, 'hidden');
  await page.clock.fastForward(40 * MINUTE);
  await turn(page, 'visible');
  await expect(page.getByRole('heading', { name: 'Session complete' })).toBeVisible();
  await expect(page.getByText('25 focused minutes on “Letter to Ada”.')).toBeVisible();
  await press(page, 'Start short break');
  await expect(page.getByText('4:59')).toBeVisible(); // all of it, however late it began
  await expect(page.getByLabel('Today 25m, Sessions 1, Streak 1d')).toBeVisible();
  await expect.poll(async () => (await timer(page))?.endAt).toBeGreaterThan(0);

  await page.goto('/');
  await page.clock.fastForward(6 * MINUTE);
  await page.goto('/play/focus-timer');
  await expect(page.getByText('Break over — ready when you are')).toBeVisible();
  await expect(page.getByText('25:00')).toBeVisible();
  await expect.poll(async () => (await timer(page))?.phase).toBe('focus');
  const began = new Date('2026-03-08T08:30:00+01:00').getTime();
  const { log, days, cycle } = (await timer(page)) as { log: { at: number }[]; days: object; cycle: number };
  expect(log).toEqual([{ at: expect.any(Number), task: 'Letter to Ada', min: 25 }]);
  expect(log[0].at - began).toBeLessThan(27 * MINUTE); // when it ended, not when somebody looked
  expect({ days, cycle }).toEqual({ days: { '2026-03-08': 25 }, cycle: 1 });
});
