/*
 * Checks the sleep timer of a rainy window and what the scene does under a finger. The first test
 * lets the timer run out on the page's clock and wakes the scene again. The second wipes the glass
 * and clicks the lamp at points worked out from the window's box, as these are places within one
 * picture and not elements of their own.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, stroke, test } from './app';

const SETTINGS = { 'ombri.settings': { onboarded: true, askAfterPlay: false } };

const glass = (page: Page) => page.getByRole('img', { name: /^Rainy window at night/ });

test.describe('the cozy window', () => {
  test.use({ stored: SETTINGS });

  test('fades with its timer, and wakes at a touch', async ({ page }) => {
    await page.goto('/play/cozy-window');
    await expect(glass(page)).toBeVisible();
    await button(page, 'Settings').click();
    await page.getByText('1 hour', { exact: true }).click();
    await page.keyboard.press('Escape');
    // A few seconds may have passed since the choice, so 59:50 to 59:59 will do as well.
    await expect(page.getByLabel(/^Sleep timer (1:00:00|59:5\d)$/)).toBeVisible();

    await page.clock.fastForward(3_600_000);
    await expect(page.getByText('The rain has faded. Tap to wake the window.')).toBeVisible();
    await expect(page.getByLabel(/^Sleep timer \d/)).toBeHidden();
    await button(page, 'Wake the scene').click();
    await expect(button(page, 'Wake the scene')).toBeHidden();
    await expect(glass(page)).toBeVisible();
  });

  test('answers to a finger on the glass and on the lamp', async ({ page }) => {
    await page.goto('/play/cozy-window');
    await expect(page.getByText('Wipe the misty glass')).toBeVisible();
    const box = await glass(page).boundingBox();
    if (!box) throw new Error('There is no window');
    // Turns a point within the window into one on the page, which is what the mouse needs.
    const at = (x: number, y: number) => [box.x + x, box.y + y] as const;
    await stroke(page, at(100, 150), at(220, 200));
    await expect(page.getByText('Wipe the misty glass')).toBeHidden();

    // Shares of the width and height find the lamp at whatever size the window is drawn.
    await page.mouse.click(...at(0.7856 * box.width, 0.43 * box.height));
    // The button offers what can be done next, so “Turn lamp on” means that the click put it out.
    await expect(button(page, 'Turn lamp on')).toBeVisible();
    await expect.poll(async () => (await stored(page))['ombri.save.cozy-window']).toMatchObject({ v: 1, lamp: false, cat: 'ginger' });
  });
});
