/*
 * Writes journal pages under the conditions in which text is easily lost: a reload past midnight,
 * a keyboard that comes and goes, and hurried double taps. The page is checked on screen, the
 * draft in its own save and the finished entries in the journal, through `entries`. Where
 * something has just appeared, the clock is moved on by half a second before the next press.
 */
import type { Page } from '@playwright/test';
import { ALL_PROMPTS } from '../../src/mini-apps/mind/daily-journal/prompts';
import { button, expect, stored, test } from './app';

const SETTINGS = { 'ombri.settings': { onboarded: true } };
test.use({ stored: SETTINGS });

const field = (page: Page) => page.getByRole('textbox', { name: 'Journal entry' });
/**
 * Gives undefined as long as there is no journal, which is not the same as an empty list.
 */
const entries = async (page: Page) => (await stored(page))['ombri.journal']?.entries as { prompt?: string; text: string }[] | undefined;

/** What has just appeared takes no hurried tap. */
async function pressCalmly(page: Page, name: string) {
  await expect(button(page, name)).toBeVisible();
  await page.clock.runFor(500);
  await button(page, name).click();
}

test.describe('in the evening', () => {
  test.use({ now: '2026-12-17T23:50:00+01:00' });

  test('a page written before midnight is saved after it, once and under its own question', async ({ page }) => {
    // The question is taken from the app's own list, so a change of its wording does not break the
    // test.
    const question = ALL_PROMPTS[74].text;
    await page.goto('/play/daily-journal');
    await expect(page.getByText('Today · Relationships')).toBeVisible();
    await expect(page.getByText(question)).toBeVisible();
    await expect(button(page, 'Save')).toBeDisabled();
    await field(page).pressSequentially('With my sister.');
    // The draft must have reached storage before the reload below, or there would be nothing to
    // bring back.
    await expect.poll(async () => (await stored(page))['ombri.save.daily-journal']?.draft).toBe('With my sister.');

    // The app ends without a warning, and is opened again on the next day.
    await page.clock.fastForward('20:00');
    // Twenty minutes after 23:50 it is 00:10, so the page now loads on another date. Both the
    // draft and the question it answers have to come back, not a question for the new day.
    await page.reload();
    await expect(field(page)).toHaveValue('With my sister.');
    await expect(page.getByText(question)).toBeVisible();
    // Puts the cursor behind the restored text, so that the new words are added at its end.
    await field(page).press('End');
    await field(page).pressSequentially(' Always.');
    await page.clock.runFor(500);
    await button(page, 'Save').dblclick();

    await expect(page.getByText('Entry saved')).toBeVisible();
    await expect(field(page)).toHaveValue('');
    await expect(page.getByText(question)).toBeHidden();
    // The list must hold exactly this one entry, so a second one from the double click would fail
    // here.
    await expect.poll(() => entries(page)).toEqual([expect.objectContaining({ prompt: question, text: 'With my sister. Always.' })]);
  });
});

test.describe('a long page', () => {
  // Sixty lines are more than the field can show, which gives it a scroll position to lose.
  const draft = Array.from({ length: 60 }, (_, i) => `Line ${i + 1} of a long evening.`).join('\n');
  test.use({ stored: { ...SETTINGS, 'ombri.save.daily-journal': { v: 1, draft } } });

  test('keeps its text, cursor and place while the keyboard comes and goes', async ({ page }) => {
    await page.goto('/play/daily-journal');
    await expect(field(page)).toHaveValue(draft);
    await field(page).evaluate((text) => text.scrollTo(0, 615));
    // Takes focus, selection and scroll position together, so one comparison notices a change in
    // any of them.
    const state = () =>
      field(page).evaluate((text: HTMLTextAreaElement) => ({
        focused: document.activeElement === text,
        from: text.selectionStart,
        to: text.selectionEnd,
        scrolled: text.scrollTop,
      }));
    await field(page).click({ position: { x: 120, y: 100 } });
    await expect(button(page, 'Gratitude')).toBeHidden();
    const tapped = await state();
    // `from` is compared with the `to` of the same reading: equal ends mean a cursor without a
    // selection, wherever the tap has put it.
    expect(tapped).toEqual({ focused: true, from: tapped.to, to: expect.any(Number), scrolled: 615 });
    expect(tapped.from).toBeGreaterThan(0);

    const window = page.viewportSize() ?? { width: 412, height: 915 };
    // Taking 300 from the height stands in for the keyboard that covers the lower part of the
    // screen.
    await page.setViewportSize({ ...window, height: window.height - 300 });
    await expect.poll(state).toEqual(tapped);
    await button(page, 'Another prompt').click();
    // Asking for another prompt must not take the focus from the field, or the keyboard would
    // close.
    await expect.poll(state).toEqual(tapped);
    await page.setViewportSize(window);
    await button(page, 'Hide keyboard').click();
    await expect(button(page, 'Gratitude')).toBeVisible();
    // Hiding the keyboard changes the focus and nothing else.
    await expect.poll(state).toEqual({ ...tapped, focused: false });
    await expect(field(page)).toHaveValue(draft);
  });
});

test('a free page is greeted at fifty words, saved, read and deleted', async ({ page }) => {
  await page.goto('/play/daily-journal');
  await button(page, 'Free write without a prompt').click();
  await expect(page.getByText('No rules, no audience.')).toBeVisible();
  // All 300 words arrive at once, so the count jumps over fifty and the greeting must come all the
  // same.
  await field(page).fill('rain '.repeat(300));
  await expect(page.getByText('50 words — lovely flow')).toBeVisible();
  await page.clock.runFor(4000);
  await expect(page.getByText('50 words — lovely flow')).toBeHidden();
  await button(page, 'Save').click();
  await pressCalmly(page, 'New prompt');
  await expect(button(page, 'Another prompt')).toBeVisible();

  await page.clock.runFor(500);
  await button(page, 'Past entries').click();
  await expect(page.getByText('1 entry · 300 words')).toBeVisible();
  await pressCalmly(page, 'Entry from Sun Mar 08 2026');
  await expect(page.getByText('300 words', { exact: true })).toBeVisible();
  // Two taps in a hurry are one.
  await button(page, 'Delete').dblclick();
  // The double click has only asked for confirmation. If its second half had counted, the entry
  // would be gone and this button with it.
  await pressCalmly(page, 'Tap again to delete');
  await expect(page.getByText('Saved entries will appear here.')).toBeVisible();
  // The list itself stays in the journal, empty.
  await expect.poll(() => entries(page)).toEqual([]);
});
