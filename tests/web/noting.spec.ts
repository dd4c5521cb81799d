/*
 * Plays three quiet mini-apps through in a phone-sized window: a mindful minute, a grounding and a
 * noting sit. The page's clock is moved by the test, so pauses of ten minutes or a forgotten phone
 * cost no real time. Taps on named buttons go through `press`, which spends half a second of that
 * clock, and what is read goes through `says`. The tests leave a session or reload in the middle
 * of it, then compare what the screen, and for the grounding also the storage, has kept.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, test } from './app';

test.use({ viewport: { width: 360, height: 640 }, stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

/**
 * `exact` binds a string to the whole text of an element and has no effect on a regular
 * expression. The first match must lie within the window, so text that is present but scrolled
 * away does not pass.
 */
const says = (page: Page, text: string | RegExp) => expect(page.getByText(text, { exact: true }).first()).toBeInViewport();

/** A press at once would be taken for one that meant what stood there before. */
async function press(page: Page, name: string | RegExp) {
  await expect(button(page, name)).toBeVisible();
  // The half second has to follow the check above, so that it counts from the button's arrival and
  // is not spent on the screen before it.
  await page.clock.fastForward(500);
  await button(page, name).click();
}

test('a mindful minute is counted in its week, and still there later', async ({ page }) => {
  await page.goto('/play/mindful-minute');
  await says(page, 'Start a streak today');
  await press(page, 'Arrive');
  await press(page, 'Begin my minute');
  await says(page, 'Feel both feet on the ground.');
  await page.clock.fastForward(25_000);
  await says(page, 'Unclench your hands and your jaw.');
  await press(page, 'Pause');
  // Ten minutes go by during the pause. Were they counted, the minute would be over, and the line
  // shown at about 25 seconds would not be there after Resume.
  await page.clock.fastForward(600_000);
  await press(page, 'Resume');
  await says(page, 'Unclench your hands and your jaw.');
  await press(page, 'Stop');
  await says(page, 'Start a streak today'); // half a minute is none

  await press(page, 'Begin my minute');
  // One second more than the minute, so that it surely completes.
  await page.clock.fastForward(61_000);
  await says(page, 'One mindful minute');
  await says(page, 'A small pause, well taken.');
  await press(page, 'Done');
  await expect(page.getByRole('dialog')).toBeHidden();
  // The first pass reads the result just after the minute, the second reads the same things after
  // a reload, from what was kept.
  for (const visit of ['first', 'second']) {
    await says(page, '1-day streak');
    await says(page, '1 minute · best 1');
    // This holds while the test's clock stands on a Sunday; the neighbouring day must stay at 0.
    await expect(page.getByLabel('Sunday, 1 minute')).toBeVisible();
    await expect(page.getByLabel('Saturday, 0 minutes')).toBeVisible();
    await expect(button(page, 'Another minute')).toBeVisible();
    if (visit === 'first') await page.reload();
  }
});

test('a grounding ends with what was typed, and keeps it in the journal', async ({ page }) => {
  await page.goto('/play/grounding-54321');
  const see = page.getByRole('textbox', { name: 'Something you can see' });
  // The space at the end must not be kept: the journal text at the end of this test has a comma
  // right after "lamp".
  await see.fill('A red lamp ');
  await see.press('Enter');
  await expect(see).toBeFocused();
  // Neither capitals nor the space make this a new thing, so it is refused as a duplicate.
  await see.fill('a red LAMP');
  await see.press('Enter');
  await expect(see).toHaveValue('a red LAMP'); // it is there already, and nothing typed is lost
  for (const thing of ['My cat', 'Rain on the window']) {
    await see.fill(thing);
    await press(page, 'Add');
  }
  await see.fill('A gre');
  // The half-typed text is stored a little after typing, and a reload before that would lose it.
  await expect.poll(async () => (await stored(page))['ombri.save.grounding-54321:draft']?.text).toBe('A gre');
  await page.reload(); // the phone ended the app
  await expect(see).toHaveValue('A gre');
  // Three things were added before the reload. One goes, which leaves two, and three ideas make
  // the 5 of 15 below.
  await press(page, 'Remove Rain on the window');
  for (const idea of ['A cup', 'A shadow', 'The ceiling']) await press(page, `Add ${idea}`);
  await says(page, '5 of 15');

  for (const title of ['Four things you can feel', 'Three things you can hear', 'Two things you can smell', 'One thing you can taste']) {
    // `runFor` fires the timers due on the way as often as they fall due, while `fastForward`
    // fires each at most once.
    await page.clock.runFor(4000);
    await says(page, title);
    await press(page, 'Skip this sense');
  }
  await page.clock.runFor(1000);
  await expect(page.getByLabel('Noticed 5')).toBeVisible();
  await expect(page.getByLabel('Sessions 1')).toBeVisible();
  await press(page, 'See my list');
  await says(page, 'A red lamp · My cat · A cup · A shadow · The ceiling');
  await press(page, 'Save to Journal');
  await expect(button(page, 'Saved to Journal')).toBeDisabled();
  await expect.poll(async () => (await stored(page))['ombri.save.grounding-54321']).toMatchObject({ sessions: 1, items: 5 });

  // Looked for after the finished session has been seen in storage, since the draft has to last
  // until then.
  expect(Object.keys(await stored(page))).not.toContain('ombri.save.grounding-54321:draft');
  await page.reload();
  await press(page, 'Close');
  await page.getByRole('tab', { name: 'Journal' }).click();
  await press(page, /5-4-3-2-1 Grounding/);
  // A skipped sense stands in the entry as a dash, and `\s+` lets a line break lie between the two
  // senses.
  await says(page, /I could see: A red lamp, My cat, A cup, A shadow, The ceiling\s+I could feel: —/);
});

test('the notes of a sit stand in its chart, and in that of all time', async ({ page }) => {
  await page.goto('/play/noting-practice');
  await page.getByRole('tab', { name: '3m', exact: true }).click();
  await press(page, 'Begin · 3 min');
  await press(page, 'Note Hearing, 0 so far');
  await press(page, 'Note Hearing, 1 so far');
  await press(page, 'Note Body, 0 so far');
  await page.clock.fastForward(30_000);
  await press(page, 'Pause');
  await says(page, 'Paused. Take all the time you need.');
  await expect(button(page, 'Note Hearing, 2 so far')).toBeDisabled();
  await page.clock.fastForward(600_000);
  await press(page, 'Resume');
  // Two hours pass in a sit of three minutes. The time shown must still be 3:00, so what lies
  // beyond the end is not counted.
  await page.clock.fastForward(7_200_000); // the phone was forgotten
  await says(page, 'Sit complete');
  await expect(page.getByLabel('Time 3:00')).toBeVisible();
  await press(page, 'See the chart');
  // Hearing was noted twice and body once.
  await says(page, /It visited hearing most often \(2×\)/);
  await expect(page.getByLabel('Hearing: 2')).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
  await press(page, 'New session');
  await says(page, '1 sit · 3 min');

  await page.reload();
  await press(page, 'Begin · 3 min');
  // This sit ends without a note and must not be counted: the total stays at 2 + 1 = 3 notes
  // across 1 sit.
  await press(page, 'End session');
  await says(page, 'Simply sitting is enough.');
  await press(page, 'See the chart');
  await page.getByRole('tab', { name: 'All time' }).click();
  await says(page, '3 notes across 1 sit');
  await expect(page.getByLabel('Hearing: 2')).toBeVisible();
});
