/*
 * Drives three ways of noting a feeling, a check-in, a ten-question stress check and an emotion
 * wheel, from the first touch to the journal entry they leave. Each test works through the
 * screens, then reads storage and compares a whole list under 'ombri.journal', so an entry written
 * twice fails as surely as a missing one. Double clicks on two save buttons put that to the test,
 * and the stress check is reloaded half-way to show that its answers outlive the page.
 */
import type { Page } from '@playwright/test';
import { button, expect, press, stored, stroke, test } from './app';
import { tapTwice } from './fingers';

// No journal is put in here, so each test starts without entries; the comparisons with one-entry
// lists rely on that.
test.use({ stored: { 'ombri.settings': { onboarded: true } } });

test('a check-in stands in the journal, once, and leads to what may help', async ({ page }) => {
  await page.goto('/play/mood-checkin');
  await expect(button(page, 'Next')).toBeDisabled();

  // A finger drags the face three levels up from the middle, and is held at the highest.
  const face = await page.getByRole('slider', { name: 'Mood face' }).boundingBox();
  if (!face) throw new Error('There is no face');
  const [x, y] = [face.x + face.width / 2, face.y + face.height / 2];
  // The stroke begins inside the left edge and ends 0.4 of a width beyond the right one, so the
  // drag must go on outside the face.
  await stroke(page, [x - 0.4 * face.width, y], [x + 0.9 * face.width, y]);
  await expect(button(page, 'Great')).toHaveAttribute('aria-pressed', 'true');
  // A tap after the drag replaces its level: 'Great' would be saved as 5, 'Low' is saved as 2.
  await button(page, 'Low').click();

  await press(page, 'Next');
  await button(page, 'anxious').click();
  await button(page, 'Show other feelings').click();
  await button(page, 'hopeful').click();
  await press(page, 'Next · 2');
  await page.getByRole('textbox', { name: 'Optional note' }).fill('  The call tomorrow ');
  await page.waitForTimeout(450);
  // The second click must not save again; '1 check-in so far' and the one-entry list below both
  // depend on it.
  await button(page, 'Save check-in').dblclick();

  await expect(page.getByText('Checked in · Low')).toBeVisible();
  await expect(page.getByText('1 check-in so far')).toBeVisible();
  await expect(page.getByLabel('Sunday: Low')).toBeVisible();
  await press(page, /^Open Box Breathing/);
  await expect(page).toHaveURL(/\/play\/box-breathing$/);

  const { 'ombri.journal': journal } = await stored(page);
  expect(journal?.moods).toEqual([
    expect.objectContaining({ mood: 2, emotions: ['anxious', 'hopeful'], note: 'The call tomorrow', source: 'mood-checkin' }),
  ]);
  await page.goto('/journal');
  await expect(button(page, /^Mood, Feeling low/)).toBeVisible();
});

/** The questions are answered from the first that is shown. */
async function answer(page: Page, from: number, labels: string[]) {
  // With from = 5 and six labels this walks questions 5 to 10. Waiting for the number first keeps
  // a click from answering the question before.
  for (const [i, label] of labels.entries()) {
    await expect(page.getByText(`Question ${from + i} of 10`)).toBeVisible();
    await page.waitForTimeout(400); // a page slides in while the one before it leaves
    // While two pages overlap there are more than five radios, and the click by name could find
    // two of them.
    await expect(page.getByRole('radio')).toHaveCount(5);
    await page.getByRole('radio', { name: label, exact: true }).click();
  }
}

test('a stress check that was left half-way goes on where it was, and stands in the journal', async ({ page }) => {
  await page.goto('/play/stress-check');
  await page.waitForTimeout(450);
  await tapTwice(button(page, 'Begin check-in')); // answers nothing
  await answer(page, 1, ['Fairly often', 'Almost never', 'Very often', 'Almost never', 'Sometimes']);
  await expect(page.getByText('Question 6 of 10')).toBeVisible();
  // idx counts from zero, so 5 is question 6. The reload must wait for it, or the fifth answer
  // might not be stored yet.
  await expect.poll(async () => (await stored(page))['ombri.save.stress-check']?.idx).toBe(5);

  await page.reload();
  await press(page, 'Continue (5/10)');
  await press(page, 'Previous question');
  await expect(page.getByRole('radio', { name: 'Sometimes', checked: true })).toBeVisible();
  // Begins at 5 because of the step back: the fifth question is answered again, then the remaining
  // five.
  await answer(page, 5, ['Sometimes', 'Very often', 'Never', 'Fairly often', 'Sometimes', 'Fairly often']);

  await expect(page.getByText('High stress this month.', { exact: false })).toBeVisible();
  // Questions 4, 5, 7 and 8 are worded positively and count backwards, from 4 for 'Never' to 0.
  // The answers give 3+1+4+3+2+4+4+1+2+3 = 27; without the reversal it would be 23.
  await expect(page.getByText('27/40')).toBeVisible();
  await button(page, 'See what helps').click();
  await expect(page.getByRole('heading', { name: 'What stood out' })).toBeVisible();
  await press(page, 'Done');
  await expect(button(page, 'Begin check-in')).toBeVisible();
  await expect(page.getByText('27 · High stress')).toBeVisible();

  await page.goto('/journal');
  await button(page, /^Stress check, High stress/).click();
  await expect(page.getByText('Stress Check', { exact: true }).last()).toBeVisible();
  const journal = (await stored(page))['ombri.journal'];
  expect(journal?.stressChecks).toEqual([expect.objectContaining({ score: 27, max: 40, kind: 'pss-10' })]);
});

test('the wheel turns, zooms in to a word, and writes it into the journal', async ({ page }) => {
  await page.goto('/play/emotion-wheel');
  const wheel = page.getByRole('slider', { name: /^Feelings wheel/ });
  await expect(wheel).toBeVisible();
  await page.waitForTimeout(500); // until a finger's place on it is known
  const { x, y, width, height } = (await wheel.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  const radius = Math.min(width, height) / 2 - 12;
  // Turn is an angle in radians, 0 to the right and growing clockwise because y points down; far
  // is the share of the radius. Mouse clicks at bare coordinates wait for nothing, hence the
  // pauses before them.
  const tap = (turn: number, far: number) =>
    page.mouse.click(x + width / 2 + Math.cos(turn) * far * radius, y + height / 2 + Math.sin(turn) * far * radius);

  const top = -Math.PI / 2;
  await tap(top, 0.05); // the hub: nothing yet
  await expect(page.getByText('How are you feeling?')).toBeVisible();
  await tap(top + 0.01, 0.85);
  await expect(page.getByRole('heading', { name: 'Accomplished' })).toBeVisible();
  await button(page, 'Show the whole wheel').click();
  await expect(page.getByText('How are you feeling?')).toBeVisible();
  await page.waitForTimeout(600);

  // "Happy" has turned to the right.
  await tap(0, 0.25);
  await expect(page.getByRole('heading', { name: 'Happy' })).toBeVisible();
  await press(page, 'This is how I feel');
  await expect(button(page, 'Mood Great')).toHaveAttribute('aria-pressed', 'true');
  await page.getByRole('tab', { name: 'Strong' }).click();
  await page.getByRole('textbox', { name: 'What brought it on?' }).fill(' a letter ');
  await page.waitForTimeout(450);
  await button(page, 'Save to journal').dblclick();
  await expect(page.getByText('“Happy” is saved to your journal.', { exact: false })).toBeVisible();
  await button(page, 'Explore the wheel').click();
  // Exact, since the message about the saved “Happy” would match as well.
  await expect(page.getByText('Happy', { exact: true })).toBeVisible(); // among the last words

  const { 'ombri.journal': journal } = await stored(page);
  // The strength, the word in lower case and the trimmed text are joined into one note.
  expect(journal?.moods).toEqual([
    expect.objectContaining({ mood: 5, emotions: ['Happy'], note: 'Strong happy · a letter', source: 'emotion-wheel' }),
  ]);
  await button(page, 'Logged feelings').click();
  await expect(page.getByText('Strong happy · a letter')).toBeVisible();
});
