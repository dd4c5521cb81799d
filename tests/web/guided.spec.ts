/*
 * Runs a meditation timer and a body scan on a small touch screen, moving the page's clock instead
 * of waiting. Pauses, early ends and a forgotten phone must not distort what is saved: time spent
 * paused is left out, and a sit ends when its length is reached. The totals are read again after a
 * reload.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, test } from './app';
import { tapTwice } from './fingers';

// The touch setting is needed by tapTwice, whose touchscreen taps fail without it.
test.use({ viewport: { width: 360, height: 640 }, hasTouch: true, stored: { 'ombri.settings': { onboarded: true } } });

/**
 * Being in the page is not enough: the text must lie within the 640 points of height without
 * scrolling.
 */
const says = (page: Page, text: string) => expect(page.getByText(text, { exact: true })).toBeInViewport();

test('a sit, from the wheel to the history', async ({ page }) => {
  await page.goto('/play/meditation-timer');
  const wheel = page.getByRole('slider', { name: 'Session length' });
  await wheel.hover();
  await page.waitForTimeout(500); // it turns to its own first place
  await page.mouse.wheel(0, 200);
  await expect(button(page, 'Begin · 13 min')).toBeVisible();
  await button(page, '5 min').click();
  await button(page, 'Bells, warm-up and sound settings').click();
  await button(page, '2 min').click();
  await button(page, '30 s').click();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Singing bowl · every 2 min · 3× at end')).toBeVisible();

  await button(page, 'Begin · 5 min').click();
  await says(page, 'Settle in');
  await button(page, 'Skip warm-up').click();
  await says(page, 'Remaining');
  await page.clock.fastForward(100_000);
  await button(page, 'Pause').click();
  await says(page, 'Take all the time you need.');
  // Ten minutes of pause count for nothing: 200 of the 300 seconds are still to go.
  await page.clock.fastForward(600_000);
  await button(page, 'Resume').click();
  await button(page, 'History').click();
  await page.clock.fastForward(7_200_000); // the phone was forgotten
  await says(page, 'Well sat');
  await expect(page.getByRole('heading', { name: 'Your practice' })).toBeHidden();
  await expect(page.getByLabel('Time 5:00')).toBeVisible();
  await button(page, 'Back to timer').last().click();
  await says(page, '1 sit · 5 min');

  await button(page, 'Begin · 5 min').click();
  await button(page, 'End session').click();
  await says(page, 'Too short to save — come back whenever you like.');
  await button(page, 'Back to timer').last().click();
  // The sit that was ended at once adds nothing, so the count stays at one.
  await expect.poll(async () => (await stored(page))['ombri.save.meditation-timer']?.sessions).toBe(1);

  await page.reload();
  await button(page, 'History').click();
  await expect(page.getByLabel('Total 5 min')).toBeVisible();
  await expect(page.getByLabel('Sits 1')).toBeVisible();
  // From about 8:30, 100 seconds of sitting, 600 of pause and the last 200 lead to about 8:45; the
  // two forgotten hours would give a time after ten.
  await expect(page.getByText(/Mar.* · 8:4\d$/)).toBeVisible(); // when it ended, not when the phone was picked up
});

test('a sit is as long as its button says, also while the wheel still glides there', async ({ page }) => {
  await page.goto('/play/meditation-timer');
  await button(page, '45 min').click();
  await button(page, 'Begin · 45 min').click();
  await button(page, 'Skip warm-up').click();
  await page.waitForTimeout(500); // a wheel would have come to rest
  await says(page, '45 min sit');
  // A sit ended at once is too short to save, so a minute has to pass first.
  await page.clock.fastForward(60_000);
  await button(page, 'End session').click();
  await expect
    .poll(async () => (await stored(page))['ombri.save.meditation-timer'])
    .toMatchObject({ minutes: 45, history: [{ planned: 45 }] });
});

test('a body scan: paused, skipped ahead, ended and counted', async ({ page }) => {
  await page.goto('/play/body-scan');
  await page.getByRole('tab', { name: '5 min', exact: true }).click();
  await button(page, 'Begin · 5 min').click();
  await says(page, 'Arriving  ·  1 of 10');
  await page.clock.fastForward(40_000);
  await says(page, 'Feet  ·  2 of 10');
  await button(page, 'Pause').click();
  await page.clock.fastForward(600_000);
  // Skipping works while paused. It leads to step 3, so the ten minutes before it moved nothing.
  await button(page, 'Skip to next step').click();
  await says(page, 'Legs  ·  3 of 10');
  await button(page, 'Resume').click();
  await button(page, 'End session').click();
  await says(page, 'Gently done');
  await tapTwice(button(page, 'Done'));
  // About 40 seconds are shown as one minute, without the pause, and the second tap on 'Done' adds
  // no session.
  await says(page, '1 session · 1 min');
  await page.reload();
  await says(page, '1 session · 1 min');
});
