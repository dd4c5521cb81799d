/*
 * Plays a tune by listening to the labels: the tine that is due has "next in Hot Cross Buns" in
 * its name, and follow waits for that before pluck taps it. One test leaves a phrase halfway and
 * reloads, the other starts from a save close to the end.
 */
import type { Page } from '@playwright/test';
import { expect, test, uncovered } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

/**
 * Only the start of the name is compared, so a tine is found whether or not it is the next one.
 */
const tine = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
const called = (page: Page, name: string) => page.getByRole('button', { name: `${name}, next in Hot Cross Buns` });

/** Taps the end of a tine, as a thumb does. */
async function pluck(page: Page, name: string) {
  // A tine at (100, 200), 40 wide and 300 high, is tapped at (120, 490), 10 px above its lower
  // edge.
  const { x, y, width, height } = (await tine(page, name).boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  await page.mouse.click(x + width / 2, y + height - 10);
}

async function follow(page: Page, notes: string) {
  for (const note of notes.split(' ')) {
    await expect(called(page, `Low ${note}`)).toBeVisible();
    await pluck(page, `Low ${note}`);
  }
}

test('a tune waits for each note, its next phrase is played first, and it begins that again after a reload', async ({ page }) => {
  await page.goto('/play/kalimba');
  await expect(called(page, 'Low E')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await follow(page, 'E D C');
  await expect(page.getByText('Now you.')).toBeVisible();
  await follow(page, 'E D');
  await expect(called(page, 'Low C')).toBeVisible();

  await page.reload();
  await expect(called(page, 'Low E')).toBeVisible({ timeout: 30_000 });
});

test('a tune that was left before its last phrase goes into the wood', async ({ page }) => {
  // The tune has 17 notes and ends with E D C, so 15 lies in that last phrase. It is asked for
  // again from its E, and three notes finish the tune.
  const save = JSON.stringify({ tune: 0, at: 15, last: [], free: [], strayed: 0, unheard: false, stroked: false });
  await page.addInitScript((text) => localStorage.setItem('file:/documents/godot-inbox/saves/kalimba.json', text), save);
  await page.goto('/play/kalimba');
  await expect(called(page, 'Low E')).toBeVisible({ timeout: 30_000 });
  await uncovered(page);
  await follow(page, 'E D C');
  await expect(page.getByRole('button', { name: 'Play your last tune, 17 notes' })).toBeVisible();
  await expect(page.getByText('Stroke along the dots, and it plays again.')).toBeVisible();
});
