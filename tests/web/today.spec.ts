/*
 * Checks the start page over time: the mood question, the plan of three tiles, the recent list,
 * the weekly note and the first start. The clock is set to a Sunday evening with one visit on the
 * Friday before, so that a jump of some hours crosses into a new day and a new week. Visits made
 * through play add up their time, and this decides when a tile counts as done.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';

const SUNDAY_EVENING = '2027-03-07T17:30:00+01:00';
const FRIDAY = Date.parse('2027-03-05T20:00:00+01:00');

test.use({
  now: SUNDAY_EVENING,
  stored: {
    'ombri.settings': { onboarded: true, askAfterPlay: false },
    'ombri.stats': {
      recents: ['slime'],
      favorites: [],
      plays: { slime: { count: 1, totalMs: 90_000, lastAt: FRIDAY } },
      days: { '2027-03-05': { ms: 90_000, sessions: 1 } },
    },
  },
});

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const heading = (page: Page, name: string) => page.getByRole('heading', { name });
/**
 * A tile's name begins with its kind, which tells the plan apart from the other buttons.
 */
const plan = (page: Page) => button(page, /^(Unwind|Play|Make): /);
const namesOf = (page: Page) => plan(page).evaluateAll((tiles) => tiles.map((tile) => tile.getAttribute('aria-label')));

/** Plays for a while, and comes back. */
async function play(page: Page, ms: number) {
  await expect(button(page, 'Close')).toBeVisible();
  await page.waitForTimeout(300); // the visit begins just after its screen can be seen
  await page.clock.fastForward(ms);
  await button(page, 'Close').click();
  await expect(heading(page, 'Today’s plan')).toBeVisible();
}

test('a mood is told once a day, and can be told again', async ({ page }) => {
  await page.goto('/');
  await button(page, 'I feel great').click();
  await expect(heading(page, 'Wonderful!')).toBeVisible();
  await page.reload();
  await expect(heading(page, 'Feeling great today')).toBeVisible();
  await button(page, 'Check in again').click();
  await button(page, 'I feel low').click();
  await expect(heading(page, 'Thanks for checking in')).toBeVisible();

  // From 17:30 this leads to 00:30 on Monday, so yesterday's mood no longer counts and the
  // question is back.
  await page.clock.fastForward('07:00:00');
  await expect(heading(page, 'How are you feeling?')).toBeVisible();
});

test('a plan can be shuffled, and what was played for a minute is done', async ({ page }) => {
  await page.goto('/');
  await expect(plan(page)).toHaveCount(3);
  const proposed = await namesOf(page);
  await button(page, 'Shuffle today’s plan').click();
  const shuffled = await namesOf(page);
  // Compared place by place: a shuffle must bring something else to the first and to the second
  // tile.
  expect(shuffled[0]).not.toBe(proposed[0]);
  expect(shuffled[1]).not.toBe(proposed[1]);

  await plan(page).first().click();
  await play(page, 40_000);
  // 40 seconds are not enough, so the tile is not yet marked as done.
  expect(await namesOf(page)).toEqual(shuffled);
  await plan(page).first().click();
  await play(page, 25_000);
  // 40 and 25 seconds make 65, past the minute, so two short visits count together.
  await expect(plan(page).first()).toHaveAccessibleName(/Done today$/);

  await page.clock.runFor(1000); // what is kept is written with a delay
  const kept = await namesOf(page);
  await page.reload();
  await expect(plan(page)).toHaveCount(3);
  expect(await namesOf(page)).toEqual(kept);
  await button(page, 'Shuffle today’s plan').click();
  const [done, game] = await namesOf(page);
  // A tile that is done keeps its place in a shuffle, while the game beside it is replaced.
  expect(done).toBe(kept[0]);
  expect(game).not.toBe(kept[1]);
});

test('the first visit of a day takes the place of the card that led back', async ({ page }) => {
  await page.goto('/');
  // Slime is in the stored recents, but for now a single card leads back to it and the list stays
  // away.
  await expect(heading(page, 'Recent')).toBeHidden();
  await button(page, /^Continue Slime|^Slime\. /).click();
  await play(page, 5000);
  await expect(heading(page, 'Recent')).toBeVisible();
});

test('the note about the week stays away once it is put away', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByText('You made time for yourself once this week.')).toBeVisible();
  await button(page, 'Done with this week’s note').click();
  // From 17:30 on Sunday to 08:30 on Monday. The greeting is checked first, so that the note is
  // looked for only once the page has noticed the new morning.
  await page.clock.fastForward('15:00:00');
  await expect(heading(page, 'Good morning')).toBeVisible();
  await expect(heading(page, 'This week')).toBeHidden();
});

test('somebody new is led through the first start', async ({ page }) => {
  // Removes what the fixture has stored, so the app finds no settings. The deletions are just
  // requested here; IndexedDB lets a later opening of the same database wait until they are done.
  await page.evaluate(() => indexedDB.databases().then((all) => all.map(({ name }) => indexedDB.deleteDatabase(name ?? ''))));
  await page.goto('/');
  await expect(page).toHaveURL('/onboarding');
});
