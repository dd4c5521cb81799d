/*
 * Solves a word puzzle by pointer and by keyboard, with a reload in the middle of a row and
 * another after the end. The state is read from the labels of the six rows, which tell a row being
 * typed from one that was sent. To finish for certain, `answerOf` looks up the solution in the
 * game's own save. The solved words then appear as a poem, and the almanac lists the day.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

const tries = (page: Page) => page.getByRole('img', { name: /^Try \d:/ });
/** A key also says what is known of its letter. */
const key = (page: Page, letter: string) => page.getByRole('button', { name: new RegExp(`^${letter.toUpperCase()}(,|$)`) });

const open = async (page: Page) => {
  await page.goto('/play/daily-word');
  await expect(tries(page)).toHaveCount(6, { timeout: 60_000 });
};

const answerOf = (page: Page) =>
  page.evaluate(() => {
    // The save is found by the end of its name, whatever stands before it. If there is none, the
    // empty text makes `JSON.parse` throw and the test stops here.
    const name = Object.keys(localStorage).find((file) => file.endsWith('saves/daily_word.json')) ?? '';
    return JSON.parse(localStorage.getItem(name) ?? '').round.answer as string;
  });

test('a word is typed by touch and as a list, goes on after a reload, and ends as a poem in the almanac', async ({ page }) => {
  test.setTimeout(240_000);
  await open(page);
  for (const letter of 'house') await key(page, letter).click();
  // Single letters with spaces are a row still being typed. Once sent, the label has the whole
  // word and then something on each letter.
  await expect(tries(page).first()).toHaveAccessibleName('Try 1: h o u s e');
  await page.getByRole('button', { name: 'Send' }).click();
  await expect(tries(page).first()).toHaveAccessibleName(/^Try 1: house\. H /);

  for (const letter of 'xq') await key(page, letter).press('Enter');
  await page.getByRole('button', { name: 'Delete' }).press('Enter');
  // Of x and q the last is deleted, which leaves x and four gaps. The reload must bring back this
  // unsent row too.
  await expect(tries(page).nth(1)).toHaveAccessibleName('Try 2: x gap gap gap gap');

  await page.reload();
  await expect(tries(page).nth(1)).toHaveAccessibleName('Try 2: x gap gap gap gap', { timeout: 60_000 });
  // The restored x has to go first, or the answer would not fit into the five places.
  await page.getByRole('button', { name: 'Delete' }).press('Enter');
  const answer = await answerOf(page);
  for (const letter of answer) await key(page, letter).press('Enter');
  await page.getByRole('button', { name: 'Send' }).press('Enter');
  const poem = page.getByRole('img', { name: new RegExp(`^Your poem: House\\W+${answer}`, 'i') });
  await expect(poem).toBeVisible();
  await page.reload();
  await expect(poem).toBeVisible({ timeout: 60_000 });

  await page.getByRole('button', { name: 'Almanac' }).click({ timeout: 60_000 });
  // The order of day and month depends on the language of the browser.
  await expect(page.getByText(/8 March|March 8/)).toBeVisible();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'New word' }).click();
  await expect(tries(page).first()).toHaveAccessibleName('Try 1: empty');
});
