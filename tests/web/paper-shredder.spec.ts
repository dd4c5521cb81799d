/*
 * Writes words on a sheet, shreds it, and looks for them in the browser's storage and in the
 * stored picture of the game. Text is searched for by its letters, pictures by their share of blue
 * pixels. The search runs twice, once while the words are on the sheet and once after the
 * shredding, and the test ends with a reload that must bring up an empty field.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, stroke, test } from './app';

const WORD = 'Quastenflosser';
const SNAPSHOT = 'file:/documents/godot-inbox/snap/paper_shredder.jpg';
/** The sheet in a window of 412 × 915 points. */
const SHEET = { x: 100, y: 200, width: 212, height: 220 };

test.use({ painted: true, stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false, themeMode: 'light' } } });

test('what is written to be shredded exists only on its sheet', async ({ page }) => {
  await page.goto('/play/paper-shredder');
  const field = page.getByLabel('What is to be shredded');
  await expect(field).toBeAttached({ timeout: 30_000 });
  await page.waitForTimeout(600);
  await stroke(page, [206, 300]);
  await expect(field).toBeFocused();
  await page.keyboard.type(`${WORD} ${WORD} ${WORD}`);
  await stroke(page, [120, 400], [290, 380], [130, 410]); // and a scrawl
  await button(page, 'Done').click();
  await page.waitForTimeout(600);
  // Shows that `inkIn` does see the writing. Without this, the later check for a blank sheet would
  // pass even if ink were not recognised at all.
  const seen = (await page.screenshot({ clip: SHEET })).toString('base64');
  expect(await inkIn(page, `data:image/png;base64,${seen}`), 'the words are on the sheet').toBeGreaterThan(0.004);

  // a picture of the game is taken while they stand there
  await page.evaluate((key) => localStorage.removeItem(key), SNAPSHOT);
  // The old picture was removed, so the one awaited here dates from while the words were there.
  // The touch at y = 700 lies below the sheet, which ends at 420.
  await stroke(page, [20, 700]);
  await expect.poll(() => page.evaluate((key) => localStorage.getItem(key) !== null, SNAPSHOT), { timeout: 40_000 }).toBe(true);
  await expectNoTrace(page);

  await stroke(page, [206, 300], [206, 600]);
  await expect(page.getByLabel(/1 sheet in its box/)).toBeAttached({ timeout: 30_000 });
  // That something is absent cannot be waited for, so late writes get time to arrive first.
  await page.waitForTimeout(2500);
  await expectNoTrace(page);
  await expect(field).toHaveValue('');
  // Typed text is a property of the field and does not show in the page's markup, which is why the
  // value is checked separately.
  expect(await page.content()).not.toContain(WORD);
  await page.reload();
  await expect(field).toHaveValue('', { timeout: 30_000 });
});

/** Searches everything that is stored, pictures included. */
async function expectNoTrace(page: Page) {
  const all = JSON.stringify(await stored(page));
  const rest = await page.evaluate(async () => {
    const caches = await window.caches?.keys();
    const databases = await indexedDB.databases();
    return JSON.stringify([{ ...localStorage }, { ...sessionStorage }, document.cookie, location.href, history.state, caches, databases]);
  });
  // Six letters, "Quaste", also find a word that was cut short.
  expect(all + rest).not.toContain(WORD.slice(0, 6));
  const snapshot = await page.evaluate((key) => localStorage.getItem(key), SNAPSHOT);
  // The sheet measures 212 × 220 = 46,640 points. At one pixel per point fewer than 24 may be
  // blue, while the screenshot above needs at least 187. If no picture is stored, decoding fails
  // and so does the test.
  expect(await inkIn(page, `data:image/jpeg;base64,${snapshot}`, SHEET), 'the stored picture shows a blank sheet').toBeLessThan(0.0005);
}

/** How much of a picture, or of a part of it in points, is as blue as ink. */
const inkIn = (page: Page, address: string, part?: typeof SHEET) =>
  page.evaluate(
    async ([address, part]) => {
      const picture = new Image();
      picture.src = address;
      await picture.decode();
      // Turns points into the picture's pixels: a picture 824 wide in a window of 412 gives 2, so
      // x = 100 is read from pixel 200. A whole picture is taken as it is.
      const scale = part ? picture.width / innerWidth : 1;
      const { x, y, width, height } = part ?? { x: 0, y: 0, width: picture.width, height: picture.height };
      const [wide, high] = [Math.round(width * scale), Math.round(height * scale)];
      const canvas = document.createElement('canvas');
      [canvas.width, canvas.height] = [wide, high];
      const context = canvas.getContext('2d');
      context?.drawImage(picture, x * scale, y * scale, wide, high, 0, 0, wide, high);
      const pixels = context?.getImageData(0, 0, wide, high).data ?? [];
      let blue = 0;
      // Four bytes make a pixel: red, green, blue and opacity. Grey and white have as much red as
      // blue and do not count; red 40 with blue 120 does, as 120 > 65.
      for (let i = 0; i < pixels.length; i += 4) if (pixels[i + 2] > pixels[i] + 25) blue++;
      return blue / (wide * high);
    },
    [address, part] as const,
  );
