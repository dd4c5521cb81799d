/*
 * Goes through two guided practices that ask for words on the way, and checks where those words
 * turn up again. In the first they are repeated in the following steps, saved to the journal and
 * read there after a reload. In the second a name goes into the title and the first line of a
 * circle. Buttons are pressed through `press`, which also moves the clock, so each press adds half
 * a second to whatever is running.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, test } from './app';

test.use({ viewport: { width: 360, height: 640 }, stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

const says = (page: Page, text: string | RegExp) => expect(page.getByText(text, { exact: true }).first()).toBeInViewport();

/** A press at once would be taken for one that meant what stood there before. */
async function press(page: Page, name: string | RegExp) {
  // The half second has to begin after the button has appeared, so its appearance is awaited
  // first.
  await expect(button(page, name)).toBeVisible();
  await page.clock.fastForward(500);
  await button(page, name).click();
}

test('a self-compassion break repeats the chosen words, and keeps them in the journal', async ({ page }) => {
  await page.goto('/play/self-compassion');
  await press(page, 'Begin · 5 min');
  await says(page, 'Arriving · 1 of 9');
  await page.clock.fastForward(50_000);

  await expect(button(page, 'Skip')).toBeVisible();
  await page.getByLabel('What is hard right now').fill('I forgot her birthday');
  // If these ten minutes counted, the five-minute session would be over. Instead the time left
  // below is still more than three minutes.
  await page.clock.fastForward(600_000); // nobody is hurried, and none of this is practice
  await press(page, 'Continue');
  await page.getByRole('radio', { name: 'This hurts.' }).click();
  await press(page, 'Use these words');
  await says(page, 'Say it slowly, in your mind: “This hurts.”');

  await page.clock.fastForward(10_000);
  await press(page, 'Pause');
  // 50 seconds of arriving and 10 of the next step leave 4:00 of 5:00, and the presses take it
  // just below that.
  await says(page, /^Paused · 3:\d\d left$/);
  const left = await page.getByText(/^Paused · /).textContent();
  await page.clock.fastForward(60_000);
  // The same text after a minute means that the countdown stands still.
  await expect(page.getByText(/^Paused · /)).toHaveText(left ?? '');
  await press(page, 'Resume');
  await press(page, 'Skip to next step');

  await page.getByLabel('Your own phrase').fill('My sister knows this too');
  await press(page, 'Use these words');
  await says(page, 'Tell yourself: “My sister knows this too”');
  await press(page, 'End session');
  await says(page, 'A kind pause');
  await press(page, 'Save to Journal');
  await says(page, 'Your last break was saved to your Journal.');
  // Time at the text fields and in the pause is left out, which makes one minute even though the
  // clock has moved by more than eleven.
  await says(page, '1 session · 1 min');
  // Once the words are in the journal their draft must be gone.
  expect(Object.keys(await stored(page))).not.toContain('ombri.save.self-compassion:draft');

  await page.reload();
  await says(page, '1 session · 1 min');
  // The note about saving belongs to the visit and goes with the reload, while the count of
  // sessions stays.
  await expect(page.getByText('Your last break was saved to your Journal.')).toBeHidden();
  await press(page, 'Close');
  await page.getByRole('tab', { name: 'Journal' }).click();
  await press(page, /Self-Compassion Break/);
  // `\s+` lets the parts of the entry stand on separate lines.
  await says(page, /What was hard: I forgot her birthday\s+Mindfulness — “This hurts\.”\s+Common humanity — “My sister knows this too”/);
});

test('a name given before a circle stands in its title and its first line', async ({ page }) => {
  await page.goto('/play/loving-kindness');
  await press(page, 'Begin · 10 min');
  for (const step of ['Settling · 1 of 10', 'Yourself · 2 of 10']) {
    await says(page, step);
    await press(page, 'Skip to next step');
  }
  await press(page, 'My partner');
  // The choice fills the field in lower case. The title below begins with a capital, while the
  // sentence keeps the name as it stands in the field.
  await expect(page.getByLabel('Name of the person')).toHaveValue('my partner');
  await press(page, 'Begin this circle');
  await says(page, 'My partner · 4 of 10');
  await says(page, 'Picture my partner, close by and at peace.');
});
