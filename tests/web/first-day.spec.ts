/*
 * Walks one new user through the whole app in a single page: onboarding, a mood, a sound mix,
 * settings and a full reset. The order matters, because each part leaves something behind that the
 * reset must remove: a name, a saved mix, changed settings, scheduled reminders. Reloads in
 * between show that these were really stored, so that the empty state at the end comes from the
 * reset and not from a failure to save.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, test } from './app';
import { levels, listen } from './listen';

const heading = (page: Page, name: string) => page.getByRole('heading', { name });

/** What the phone has been asked to show. */
const reminders = (page: Page) => page.evaluate(() => JSON.parse(localStorage.getItem('notifications') ?? '{}').scheduled);

/**
 * Keeps only the details of the onboarding events, in the order they were logged, so comparing the
 * list also catches a step that is missing, repeated or out of place.
 */
const firstSteps = async (page: Page) => {
  const { events } = (await stored(page))['ombri.events'] as { events: { n: string; p: object }[] };
  return events.filter(({ n }) => n === 'onboarding_step').map(({ p }) => p);
};

test('a first day: welcome, a first play, a mood, a mix, settings that last, and a fresh start', async ({ page }) => {
  test.setTimeout(120_000);
  await listen(page);
  await page.goto('/');
  await expect(page).toHaveURL('/onboarding');
  await button(page, 'Pop some bubbles').click();
  await expect(page).toHaveURL('/play/bubble-wrap');
  await button(page, 'Close').click();
  await page.getByLabel('Your name').fill('  Mia ');
  await button(page, 'Sleep better. Stories, sounds and wind-downs').click();
  await button(page, 'Ease stress. Breathing, fidgets and soft play').click();
  await expect(page.getByText('will lean toward fidgets & wind-downs.')).toBeVisible();
  await button(page, 'Enter Ombri').click();
  await expect(heading(page, 'Good morning, Mia')).toBeVisible();
  expect(await firstSteps(page)).toEqual([
    { step: 'welcome' },
    { step: 'first_play' },
    { step: 'done', skipped: false, goals: ['sleep', 'stress'], namedSelf: true },
  ]);

  await button(page, 'I feel low').click();
  await page.getByRole('tab', { name: 'Journal' }).click();
  await button(page, 'Search your journal').click();
  await page.keyboard.type('low');
  // A locator is looked up anew at each use, so the same one finds the entry now and proves later
  // that it is gone.
  const mood = button(page, /^Mood, Feeling low/);
  await mood.click();
  await button(page, 'Delete').click();
  // Once the question is open there are two such buttons; the last one in the page is the answer.
  // 'Save mix' below works the same way.
  await button(page, 'Delete').last().click();
  await expect(mood).toBeHidden();

  await page.getByRole('tab', { name: 'Sounds' }).click();
  await page.getByRole('switch', { name: 'Pink Noise' }).click();
  await page.getByRole('switch', { name: 'Brown Noise' }).click();
  // A switch that is on proves no sound, so the latest measured level must rise above near
  // silence.
  await expect.poll(async () => (await levels(page)).at(-1)?.level).toBeGreaterThan(0.001);
  await button(page, 'Save mix').click();
  await page.getByLabel('Mix name').fill('For the night');
  await button(page, 'Save mix').last().click();
  await page.reload();
  await expect(button(page, 'For the night, 2 sounds')).toBeVisible();
  // The reload must bring back both the saved mix and the sounds that were switched on.
  await expect(page.getByRole('switch', { name: 'Pink Noise' })).toBeChecked();

  await page.getByRole('tab', { name: 'You' }).click();
  await button(page, 'Settings').click();
  await button(page, 'Light').click();
  // Exact, because 'Haptics' is also found inside 'Gentle haptics', which is hidden while this
  // switch is off.
  await page.getByLabel('Haptics', { exact: true }).click();
  await expect(page.getByLabel('Gentle haptics')).toBeHidden();
  await button(page, 'Daily goal, 10 min').click();
  await button(page, '20 min').click();
  await button(page, 'Back to Settings').click();
  // The name was typed as '  Mia '. A blank left at its end would make this 'Name: Mia . Tap to
  // edit', and the button would not be found.
  await button(page, 'Name: Mia. Tap to edit').click();
  await page.getByLabel('Your name').fill('Mia Luna');
  await page.getByLabel('Your name').press('Enter');
  await page.getByLabel('Reduce motion').click();
  await page.getByLabel('Weekly reflection').click();
  await button(page, 'Turn on').click();
  await expect(page.getByLabel('A note after a break')).toBeChecked();
  await expect.poll(() => reminders(page)).not.toEqual([]);

  await page.reload();
  await expect(button(page, 'Light')).toHaveAttribute('aria-pressed', 'true');
  await expect(page.getByLabel('Haptics', { exact: true })).not.toBeChecked();
  await expect(button(page, 'Daily goal, 20 min')).toBeVisible();
  await expect(page.getByLabel('Reduce motion')).toBeChecked();

  // A name that is still being typed belongs to what is cleared.
  await button(page, 'Name: Mia Luna. Tap to edit').click();
  // No Enter follows: the name is taken over when the next button is pressed, and cancelling the
  // reset leaves it in place.
  await page.getByLabel('Your name').fill('Nobody');
  await button(page, 'Reset all data').click();
  await button(page, 'Cancel').click();
  await expect(button(page, 'Name: Nobody. Tap to edit')).toBeVisible();
  await button(page, 'Reset all data').click();
  await button(page, 'Reset everything').click();

  await expect(page).toHaveURL('/onboarding');
  await expect(heading(page, 'A quiet place, just for you')).toBeVisible();
  // No screen lies under it, not even a hidden one.
  await expect(page.getByText('Reset all data', { exact: true })).toHaveCount(0);
  await expect(page.getByText('Explore', { exact: true })).toHaveCount(0);
  await expect.poll(() => reminders(page)).toEqual([]);
  await page.clock.runFor(2000); // what a screen keeps is written with a delay
  // Read any sooner, storage could look empty and still be filled again by a late write.
  const left = await stored(page);
  expect(Object.keys(left).filter((key) => key.startsWith('ombri.save.'))).toEqual([]);
  // Name, theme, haptics and daily goal were all changed above, so these values can only come from
  // the reset.
  expect(left['ombri.settings']).toMatchObject({ onboarded: false, name: '', themeMode: 'system', haptics: true, dailyGoalMin: 10 });
  // The key itself must be gone; a stored false would fail here.
  expect(left['ombri.settings']).not.toHaveProperty('reduceMotionByUser');
  expect(left['ombri.journal']).toMatchObject({ moods: [] });
  expect(left['ombri.mixer']).toMatchObject({ layers: {}, savedMixes: [] });
  expect(left['ombri.stats']).toEqual({ favorites: [], recents: [], plays: {}, best: {}, days: {} });
  // The event log begins again too: one welcome, without the three steps of the first round.
  expect(await firstSteps(page)).toEqual([{ step: 'welcome' }]);

  await button(page, 'Skip').click();
  await expect(heading(page, 'Good morning')).toBeVisible();
});
