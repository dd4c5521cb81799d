/*
 * Walks through the calm sequence twice in one visit, first at its own pace and then by skipping,
 * and ends in the journal. Progress comes from moving the page's clock, so each step builds on the
 * time spent before it and none can be dropped or reordered. Both runs end with a different
 * answer, and the journal is expected to hold an entry for each.
 */
import type { Page } from '@playwright/test';
import { button, expect, test } from './app';

test.use({ viewport: { width: 360, height: 640 }, stored: { 'ombri.settings': { onboarded: true } } });

const says = (page: Page, text: string) => expect(page.getByText(text, { exact: true })).toBeInViewport();

test('from Today through the three minutes to the journal', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto('/');
  await button(page, 'I need calm now. Opens SOS Calm').click();
  await says(page, 'Tap to begin');
  await button(page, 'Start the calm sequence').click();
  await says(page, 'It’s good that you came here.');
  // The first 10 seconds belong to the arrival, and 4 more take the breath from in to out.
  await page.clock.fastForward(10_000);
  await says(page, 'Breathe in…');
  await page.clock.fastForward(4000);
  await says(page, 'Breathe out, slowly…');
  await button(page, 'Pause').click();
  // A minute passes while paused and the same breath must still be showing, so paused time does
  // not count. Up to the senses the sequence has run for 10 + 4 + 66 = 80 seconds.
  await page.clock.fastForward(60_000);
  await button(page, 'Resume').click();
  await says(page, 'Breathe out, slowly…');
  await page.clock.fastForward(66_000);

  await says(page, 'Notice 5 things you can see');
  // Thing 3 is tapped twice and thing 4 not at all, yet the next sense is expected after these
  // five taps.
  for (const k of [3, 3, 1, 5, 2]) await button(page, `Count thing ${k} of 5`).click();
  for (const things of ['4 things you can feel', '3 things you can hear', '2 things you can smell', '1 thing you can taste']) {
    await says(page, `Notice ${things}`);
    await page.clock.fastForward(12_000);
  }
  await says(page, 'Cool down');
  await page.clock.fastForward(8000);
  await says(page, 'Feet on the floor');
  await page.clock.fastForward(16_000);
  await expect(page.getByRole('progressbar', { name: 'Kindness' })).toBeVisible();
  await page.clock.fastForward(16_000);

  await says(page, 'You rode the wave.');
  await button(page, 'Still anxious').click();
  await says(
    page,
    'Keep your feet on the floor and your breath slow. If you ever feel unsafe, please contact your local emergency number or a crisis line.',
  );
  await button(page, 'Go again').click();
  // Ground stands here five times because a skip passes over one sense, not the whole section.
  for (const section of ['Arrive', 'Breathe', 'Ground', 'Ground', 'Ground', 'Ground', 'Ground', 'Body', 'Kindness']) {
    await expect(page.getByRole('progressbar', { name: section })).toBeVisible();
    await expect(button(page, 'Stop')).toBeInViewport({ ratio: 1 });
    await button(page, 'Skip ahead').click();
  }
  await button(page, 'Calmer').click();
  await says(page, 'Calmer now');
  await button(page, 'Done').click();
  await says(page, 'It’s okay.');
  await expect(page.getByText('Calmer now')).toBeHidden();

  await button(page, 'Close').click();
  await page.getByRole('tab', { name: 'Journal' }).click();
  // The second answer, “Calmer”, is stored as 1 of 3, and “Still anxious” from the first run as 3
  // of 3.
  await expect(button(page, /^Stress check, Low stress · 1\/3/)).toBeVisible();
  await expect(button(page, /^Stress check, High stress · 3\/3/)).toBeVisible();
});
