/*
 * Checks that half-typed words survive a reload in several tools, and that their draft goes once
 * they are saved. `TOOLS` lists for each field the presses that lead to it and the button that
 * saves it, and one test is made from each row. A separate test covers the mood note, where each
 * mood needs a draft of its own.
 */
import type { Page } from '@playwright/test';
import { expect, press, stored, test } from './app';

const worry = { id: 'rent', text: 'The rent', at: 1, kept: 0 };
test.use({ stored: { 'ombri.settings': { onboarded: true }, 'ombri.save.worry-time': { v: 1, worries: [worry] } } });

/**
 * Returns a function that presses the named buttons in turn when it is given a page. Without names
 * it does nothing, for a field that is there from the start.
 */
const presses =
  (...names: (string | RegExp)[]) =>
  async (page: Page) => {
    for (const name of names) await press(page, name);
  };

const TOOLS = [
  { id: 'worry-time', way: presses(), field: 'New worry', save: 'Park it' },
  { id: 'worry-time', way: presses('Start worry time early', 'Solve it: I can do something'), field: 'My next step', save: 'Save step' },
  { id: 'affirmations', way: presses('Write your own'), field: 'Write your own affirmation', save: 'Add to my deck' },
  { id: 'mood-checkin', way: presses('Okay', 'Next', 'Skip'), field: 'Optional note', save: 'Save check-in' },
];

test('words for one mood never stand under another', async ({ page }) => {
  const note = page.getByRole('textbox', { name: 'Optional note' });
  await page.goto('/play/mood-checkin');
  await presses('Low', 'Next', 'Skip')(page);
  await note.fill('The call');
  await presses('Restart', 'Great', 'Next', 'Skip')(page);
  await expect(note).toHaveValue('');
  await presses('Restart', 'Low', 'Next', 'Skip')(page);
  // The note for “Low” has outlasted a visit to another mood, so the field was emptied for “Great”
  // without losing it.
  await expect(note).toHaveValue('The call');
});

// The title uses the field because `worry-time` occurs twice, and Playwright refuses two tests of
// the same title in a file.
for (const { id, way, field, save } of TOOLS)
  test(`half-typed words are there again until they are saved: ${field}`, async ({ page }) => {
    const words = page.getByRole('textbox', { name: field });
    const draft = async () => (await stored(page))[`ombri.save.${id}:draft`];
    await page.goto(`/play/${id}`);
    await way(page);
    await words.fill('Ask about the garden');
    await expect.poll(draft).toBeTruthy();

    await page.reload();
    // A reload leads back to the start of the tool, so the way is walked again.
    await way(page);
    await expect(words).toHaveValue('Ask about the garden');
    await press(page, save);
    await expect.poll(draft).toBeUndefined();
    // This comes after the draft is gone, as the draft would contain the words as well. Found now,
    // they must be in what was saved.
    await expect.poll(async () => JSON.stringify(await stored(page))).toContain('Ask about the garden');
  });
