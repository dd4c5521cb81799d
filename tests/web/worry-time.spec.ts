/*
 * Parks worries, answers them in a review and compares what the page shows with what it stores.
 * The first test gives three worries one answer each and follows them into next steps, tomorrow's
 * box and the journal, while the second breaks off after one answer. Searching the whole store as
 * text proves that the words of a worry that was let go are left nowhere in it.
 */
import type { Page } from '@playwright/test';
import { button, expect, press, stored, test } from './app';
import { tapTwice } from './fingers';

test.use({ stored: { 'ombri.settings': { onboarded: true } }, now: '2026-03-10T10:00:00+01:00' });

/**
 * Adds a worry by keyboard. The field has to come back empty and focused, so that the next worry
 * can be typed straight away.
 */
const park = async (page: Page, worry: string) => {
  const field = page.getByRole('textbox', { name: 'New worry' });
  await field.fill(worry);
  await field.press('Enter');
  await expect(field).toHaveValue('');
  await expect(field).toBeFocused();
};

const everything = async (page: Page) => JSON.stringify(await stored(page));

test('worries are parked and reviewed; of one that is let go, no word is kept', async ({ page }) => {
  await page.goto('/play/worry-time');
  await expect(button(page, 'Nothing parked yet')).toBeDisabled();
  await park(page, '  The quokkapox on Thursday 🌧️ ');
  await park(page, 'The rent');
  await page.getByRole('textbox', { name: 'New worry' }).fill('The call');
  await button(page, 'Park it').click();
  await expect(page.getByText('3 worries parked')).toBeVisible();
  // The words of a parked worry do reach the store. Without this, their absence at the end would
  // prove nothing.
  await expect.poll(() => everything(page)).toContain('The call');

  await page.reload();
  await press(page, 'Start worry time early');
  await expect(page.getByText('The quokkapox on Thursday 🌧️', { exact: true })).toBeVisible(); // the oldest first
  await page.waitForTimeout(600); // presses on what has just appeared are not meant
  // The second tap must not answer the worry that moves up: of three, two are left, not one.
  await tapTwice(button(page, 'Let it go: Out of my hands'));
  await expect(page.getByText('2 to review')).toBeVisible();
  // Worries come up in the order they were parked, so this one is the rent, and the call is the
  // one kept for tomorrow.
  await press(page, 'Solve it: I can do something');
  await page.getByRole('textbox', { name: 'My next step' }).fill(' Add up the numbers ');
  await press(page, 'Save step');
  await expect(page.getByText('1 to review')).toBeVisible();
  await press(page, 'Still matters: Revisit tomorrow');

  await expect(page.getByRole('heading', { name: 'Worry time done' })).toBeVisible();
  await press(page, 'See next steps');
  await expect(page.getByText('For: The rent')).toBeVisible();
  await press(page, 'Mark done: Add up the numbers');
  await expect(page.getByText('No next steps yet')).toBeVisible();
  await page.getByRole('tab', { name: 'Worry box' }).click();
  await expect(page.getByText('Done for today')).toBeVisible();
  // It is 10:00 on the page's clock, and 32 hours later is 18:00 tomorrow. Today's time is used
  // up, even though it was started early.
  await expect(page.getByText(/^Tomorrow, in 32h/)).toBeVisible();
  await expect(page.getByText('just now · carried over ×1')).toBeVisible();

  await expect.poll(() => everything(page)).not.toContain('quokkapox');
  const { 'ombri.journal': journal, 'ombri.save.worry-time': saved } = await stored(page);
  // The plan list is empty because the only step was marked done, while the count of solved
  // worries stays.
  expect(saved).toMatchObject({ sessions: 1, solved: 1, letGo: 1, lastDay: '2026-03-10', plans: [] });
  expect(journal?.released).toEqual([expect.objectContaining({ method: 'worry-time' })]);
  const text = 'Reviewed 3 worries: 1 solved, 1 let go, 1 kept for tomorrow.\n\nNext steps:\n• Add up the numbers';
  // The journal entry names the next step even after it is done, but gives the worries only as
  // numbers. Comparing whole arrays also makes sure there is exactly one entry.
  expect(journal?.entries).toEqual([expect.objectContaining({ prompt: 'Worry time', source: 'worry-time', text })]);
});

test('answers of a review that is left half-way stand, but it does not count', async ({ page }) => {
  await page.goto('/play/worry-time');
  await park(page, 'The rent');
  await park(page, 'The call');
  await press(page, 'Start worry time early');
  await press(page, 'Let it go: Out of my hands');
  await expect(page.getByText('1 to review')).toBeVisible();
  // The answer is stored at once, not at the end of the review, so the oldest worry is gone before
  // the page reloads.
  await expect.poll(() => everything(page)).not.toContain('The rent');

  await page.reload();
  await expect(page.getByText('1 worry parked')).toBeVisible();
  await expect(page.getByText('Today’s worry time')).toBeVisible();
  const { 'ombri.journal': journal, 'ombri.save.worry-time': saved } = await stored(page);
  // The worry let go counts, but the session does not: with lastDay still null, today's worry time
  // remains open.
  expect(saved).toMatchObject({ sessions: 0, letGo: 1, lastDay: null });
  expect(journal?.entries ?? []).toEqual([]);
});
