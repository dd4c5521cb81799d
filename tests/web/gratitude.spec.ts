/*
 * Fills an empty jar with three notes, reads them by button, tap and shake, and removes one. The
 * notes are drawn at random, so the test accepts any of the three and checks only that the next
 * differs from the last. The journal and the saved draft are read once the stars are folded.
 */
import type { Page } from '@playwright/test';
import { button, expect, press, stored, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true } } });

const GOOD = ['Tea in the garden', 'A letter from Ada', 'Dry socks 🧦'];
/**
 * Matches a whole text only, so a count of zero means that no note lies open.
 */
const anyNote = (page: Page) => page.getByText(new RegExp(`^(${GOOD.join('|')})$`));

/**
 * The vector is about 25.8 long, some 2.6 times the pull of gravity on a phone at rest.
 */
const shakePhone = (page: Page) =>
  page.evaluate(() => dispatchEvent(new DeviceMotionEvent('devicemotion', { accelerationIncludingGravity: { x: 24, y: 3, z: 9 } })));

test('three slips are folded, and read again after a reload', async ({ page }) => {
  await page.goto('/play/gratitude-jar');
  await expect(page.getByText('Your jar is waiting for its first star')).toBeVisible();
  await press(page, 'Read one');
  await expect(page.getByText('Your jar is empty — add your first good thing.')).toBeVisible();

  await press(page, 'Add good things');
  await expect(button(page, 'Fold into a star')).toBeDisabled();
  for (const [i, text] of GOOD.entries()) await page.getByLabel(`Good thing ${i + 1}`).fill(` ${text} `);
  await press(page, 'Back'); // the slips keep their words
  await press(page, 'Add good things');
  await press(page, 'Fold 3 stars');
  await expect(button(page, 'Add good things')).toBeDisabled();
  await expect(page.getByRole('heading', { name: '3 stars folded' })).toBeVisible({ timeout: 30_000 });
  await press(page, 'Read a random note');
  await expect(anyNote(page)).toBeVisible();
  await press(page, 'Put it back');
  await expect(anyNote(page)).toHaveCount(0);
  await expect.poll(async () => (await stored(page))['ombri.save.gratitude-jar']?.draft).toEqual(['', '', '']);
  // The journal lists the newest first, hence the reversal; map has made a new list, so GOOD keeps
  // its order.
  expect((await stored(page))['ombri.journal']?.gratitude).toEqual(GOOD.map((text) => expect.objectContaining({ text })).reverse());

  await page.reload();
  const jar = button(page, 'Gratitude jar with 3 paper stars. Tap or shake to read a random note.');
  await jar.click();
  await expect(anyNote(page)).toBeVisible();
  const first = await anyNote(page).textContent();
  await press(page, 'Another');
  await expect(anyNote(page)).toBeVisible();
  await expect(anyNote(page)).not.toHaveText(first ?? '');
  await press(page, 'Put it back');
  await expect(anyNote(page)).toHaveCount(0);
  await shakePhone(page);
  await expect(anyNote(page)).toBeVisible();
  await press(page, 'Put it back');

  await button(page, 'All notes').click();
  await expect(page.getByRole('heading', { name: '3 good things' })).toBeVisible();
  await page.waitForTimeout(450);
  await button(page, 'Remove note').first().dblclick(); // the second tap is not meant for the next note
  // Two must be left: a second tap that counted would leave one.
  await expect(page.getByRole('heading', { name: '2 good things' })).toBeVisible();
});
