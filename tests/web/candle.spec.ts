/*
 * Plays a candle session and a string of beads at the size of a small touch screen, and compares
 * what is shown with what is saved. The candle test moves the page's clock and checks which
 * seconds were counted. The beads start from a save placed just before the end of a round, so that
 * a few pulls and taps reach the resting point. Both read the save through `saved`, and poll it
 * because writing may lag behind the screen.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, test } from './app';
import { tapTwice } from './fingers';

test.use({ viewport: { width: 360, height: 640 }, hasTouch: true, stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

const says = (page: Page, text: string) => expect(page.getByText(text, { exact: true }).last()).toBeInViewport(); // one may still be fading out
const saved = async (page: Page, id: string) => (await stored(page))[`ombri.save.${id}`];

test('gaze at a candle, close the eyes, and end the next session early', async ({ page }) => {
  await page.goto('/play/candle-gaze');
  await button(page, 'Settings').click();
  // Gaze and rest may both offer this length, so the first match is taken. With 30s for the closed
  // eyes the sum is 60 + 30 = 90 seconds, which the start button shows as 1:30 and the end as 1.5
  // minutes.
  await page.getByRole('tab', { name: '1m', exact: true }).first().click();
  await page.getByRole('tab', { name: '30s' }).click();
  await page.getByRole('tab', { name: 'Rose' }).click();
  await page.keyboard.press('Escape');
  await button(page, 'Begin · 1:30').click();
  await says(page, 'Rest your gaze on the flame, just above the wick');
  await says(page, 'Gaze');
  await page.clock.fastForward(62_000);
  await says(page, 'Eyes closed');
  await says(page, 'Close your eyes. Watch the afterglow fade.');
  await page.clock.fastForward(30_000);
  await says(page, 'Trataka complete');
  await expect(page.getByLabel('Minutes 1.5')).toBeVisible();

  await button(page, 'Sit again').click();
  await page.clock.fastForward(40_000);
  await button(page, 'Pause').click();
  // Ten minutes of pause must not be counted.
  await page.clock.fastForward(600_000);
  await button(page, 'End').click();
  await says(page, '1 session · 2 min gazed');
  await expect.poll(() => saved(page, 'candle-gaze')).toMatchObject({ wax: 'rose', gaze: 60, close: 30, sessions: 1 });
  const { totalSec } = (await saved(page, 'candle-gaze')) as { totalSec: number };
  // The full session gave 90 seconds and the one ended early at least 40, so 130 is the least. The
  // room up to 200 is for real time passing during the steps, and is far too small for the 600
  // paused seconds. The number of sessions stays at 1.
  expect(totalSec).toBeGreaterThanOrEqual(130);
  expect(totalSec).toBeLessThan(200);
});

test.describe('a mala', () => {
  // The numbers have to agree: two full rounds of 27 and 24 more make 78 beads.
  const MALA = { v: 1, stone: 'jade', size: 27, count: 24, rounds: 2, beads: 78 };
  // This replaces the outer `stored` as a whole, so the settings are repeated.
  test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false }, 'ombri.save.mala-beads': MALA } });

  test('pulled and tapped to its end, rested at, and turned', async ({ page }) => {
    await page.goto('/play/mala-beads');
    const mala = (count: number) => page.getByLabel(`Mala, bead ${count} of 27. Tap or pull down to move one bead.`);
    // A trial click waits until the mala can be clicked, but does not move a bead.
    await mala(24).click({ trial: true });
    const pull = async (points: number) => {
      await page.mouse.move(200, 300);
      await page.mouse.down();
      await page.mouse.move(200, 300 + points, { steps: 5 });
      await page.waitForTimeout(300); // no flick
      await page.mouse.up();
    };
    await pull(14); // less than half a bead
    await expect(mala(24)).toBeVisible();
    await pull(40);
    await expect(mala(25)).toBeVisible();
    await mala(25).click();
    await mala(26).click();
    await says(page, 'Round complete');
    // The second tap of a hurried pair must not turn the mala, which would show bead 0 instead of
    // 27.
    await tapTwice(button(page, 'Rest here'));
    await expect(page.getByText('Round complete')).toBeHidden();
    await says(page, 'of 27 · round 3');
    await expect.poll(() => saved(page, 'mala-beads')).toMatchObject({ count: 27, rounds: 3, beads: 81 });

    await page.waitForTimeout(500); // a hurried tap would not count
    await mala(27).click();
    await expect(mala(0)).toBeVisible();
    await says(page, 'of 27 · round 4');
    // Turning starts round 4 on the screen but is no bead itself: three rounds are complete, and 3
    // × 27 = 81 beads stay as they were.
    await expect.poll(() => saved(page, 'mala-beads')).toMatchObject({ count: 0, rounds: 3, beads: 81 });
  });
});
