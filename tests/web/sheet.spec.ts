/*
 * Opens and closes sheets and screens by touch, with single taps and with hurried double ones.
 * After a double tap the test checks that the second tap did not reach what the first had brought
 * up.
 */
import { button, expect, test } from './app';
import { tapTwice } from './fingers';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

test('a tap beside a sheet closes it, a tap on it does not', async ({ page }) => {
  await page.goto('/play/box-breathing');
  await button(page, 'How to play').click();
  const title = page.getByRole('heading', { name: 'How it works' });
  await title.click();
  await expect(title).toBeVisible();
  await page.touchscreen.tap(200, 100);
  await expect(title).toBeHidden();
});

const BREATHE = 'Breathe. Slow your breath, calm your body';

test('hurried fingers tap everything twice, and nothing opens or closes that was not meant', async ({ page }) => {
  await page.goto('/explore');
  await tapTwice(button(page, BREATHE));
  const tile = button(page, /^Box Breathing\./);
  await expect(button(page, 'Back')).toBeVisible();
  // A stray second tap needs time to show its effect. The tile still being there means that it did
  // not open the exercise.
  await page.waitForTimeout(500);
  await expect(tile).toBeVisible();

  await tapTwice(button(page, /^Box Breathing\./));
  await expect(button(page, 'Begin')).toBeVisible();
  const sheet = page.getByRole('heading', { name: 'How it works' });
  await tapTwice(button(page, 'How to play'));
  await page.waitForTimeout(500);
  await expect(sheet).toBeVisible();
  await page.keyboard.press('Escape'); // the back key counts at once
  await expect(sheet).toBeHidden();

  await tapTwice(button(page, 'Close'));
  // Closing leads back to the list, where a second tap could hit what now stands in that place.
  await page.waitForTimeout(500);
  await expect(tile).toBeVisible();
  await tapTwice(button(page, 'Back'));
  await expect(button(page, BREATHE)).toBeVisible();
});
