/*
 * Walks through the thought record and the reframe cards as a user would, with attention to
 * hurried double taps. A record is drafted, reloaded, saved, read in the journal and deleted; the
 * cards are used for a quiz round, whose results must show on their backs, and for learning the
 * whole deck. The right quiz answers come from the app's own example data, so the texts can change
 * without changing the test. Where a button has just appeared, pressCalmly lets half a second of
 * page time pass before the click.
 */
import type { Page } from '@playwright/test';
import { BY_ID, EXAMPLES } from '../../src/mini-apps/mind/reframe-cards/traps';
import { button, expect, stored, stroke, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true } } });

const field = (page: Page, name: string) => page.getByRole('textbox', { name });

/** What has just appeared takes no hurried tap. */
async function pressCalmly(page: Page, name: string) {
  await expect(button(page, name)).toBeVisible();
  await page.clock.runFor(500);
  await button(page, name).click();
}

test('a thought record is broken off, found again, finished, read and deleted', async ({ page }) => {
  await page.goto('/play/thought-record');
  // The first step cannot be left while the situation is empty.
  await expect(button(page, 'Next')).toBeDisabled();
  await field(page, 'The situation').fill('My manager walked past without a word.');
  await pressCalmly(page, 'Next');
  await field(page, 'The automatic thought').fill('She has seen my mistake.');
  await pressCalmly(page, 'Next');
  await button(page, 'Anxious').click();
  await pressCalmly(page, 'Next');
  // With nothing ticked, this step can be skipped; once a trap is ticked, it goes on with Next.
  await expect(button(page, 'Skip')).toBeVisible();
  await page.getByRole('checkbox', { name: /^Mind reading/ }).click();

  const draft = async () => (await stored(page))['ombri.save.thought-record:draft'];
  // The draft has its own key beside the finished records. Waiting for it matters, as a reload
  // could otherwise overtake the write.
  await expect.poll(async () => (await draft())?.distortions).toEqual(['Mind reading']);
  await page.reload();
  await expect(page.getByText('Step 4 of 7')).toBeVisible();
  await expect(page.getByRole('checkbox', { name: /^Mind reading/ })).toBeChecked();

  // From step 4 these two lead over step 5, which is left empty, to step 6 with the balanced
  // thought.
  await pressCalmly(page, 'Next');
  await pressCalmly(page, 'Next');
  await field(page, 'A balanced thought').fill('She may simply have been busy.');
  await page.clock.runFor(500);
  // The second tap is not meant for the button that appears there.
  await button(page, 'Next').dblclick();
  await expect(page.getByText('How anxious do you feel now?')).toBeVisible();
  // Anxious was chosen without setting a strength, so it stands at 60, and the last step starts
  // from that value.
  await expect(page.getByLabel('Intensity now: 60 out of 100, Strong')).toBeVisible();
  // Four pixels from the left end gives a low value. Which one depends on the slider's width, so
  // the sentence below accepts any number.
  await page.getByRole('slider', { name: 'Intensity now' }).click({ position: { x: 4, y: 16 } });
  await page.clock.runFor(500);
  await button(page, 'Save record').dblclick();
  await expect(page.getByText(/^Anxious eased from 60 to \d+\.$/)).toBeVisible();
  await button(page, 'See my records').click();
  await expect(page.getByRole('tab', { name: 'History · 1' })).toBeVisible();
  await expect(page.getByRole('tab', { name: 'New record' })).toBeVisible();

  // Exactly one record, although Save record was tapped twice.
  await expect.poll(async () => (await stored(page))['ombri.journal']?.thoughts).toHaveLength(1);
  await page.goto('/journal');
  await button(page, /^Thought record, /).click();
  await expect(page.getByText('She may simply have been busy.', { exact: true })).toBeVisible();

  await page.goto('/play/thought-record');
  await page.getByRole('tab', { name: 'History · 1' }).click();
  await button(page, /: She has seen my mistake\.$/).click();
  // Two taps in a hurry are one.
  await button(page, 'Delete record').dblclick();
  await expect(button(page, 'Tap again to delete for good')).toBeVisible();
  await pressCalmly(page, 'Tap again to delete for good');
  await expect(page.getByText('No records yet')).toBeVisible();
  // The list must be empty in storage too, not just on the screen.
  await expect.poll(async () => (await stored(page))['ombri.journal']?.thoughts).toEqual([]);
});

test('a round of the quiz stands on the backs of the cards', async ({ page }) => {
  await page.goto('/play/reframe-cards');
  await page.getByRole('tab', { name: 'Quiz' }).click();
  await button(page, 'Start a round').click();
  // The trap behind each thought, in the order asked. A trap can come up more than once, and the
  // count at the end relies on that.
  const asked: string[] = [];
  for (let n = 1; n <= 10; n++) {
    await expect(page.getByText(`Thought ${n} of 10`)).toBeVisible();
    // Limited to what is visible, since another quoted thought may be in the page without being
    // shown.
    const thought = await page
      .getByText(/^“.+”$/)
      .locator('visible=true')
      .innerText();
    const { d = '' } = EXAMPLES.find((example) => `“${example.thought}”` === thought) ?? {};
    asked.push(d);
    await button(page, BY_ID[d].name).click();
    await expect(page.getByText('Nicely spotted')).toBeVisible();
    if (n === 5) {
      // The answer waits while the cards are looked at.
      await page.getByRole('tab', { name: 'Learn the traps' }).click();
      await expect(button(page, /^All-or-Nothing\./)).toBeVisible();
      await page.getByRole('tab', { name: 'Quiz' }).click();
    }
    await button(page, n < 10 ? 'Next thought' : 'See results').click();
  }
  await expect(page.getByText('Sharp eye!')).toBeVisible();
  await expect(page.getByText('New personal best')).toBeVisible();
  await button(page, 'Review cards').click();

  // Any trap that was asked would do; the first one is taken.
  const { name, id } = BY_ID[asked[0]];
  const card = button(page, new RegExp(`^${name}\\. .+ Tap to flip\\.$`));
  // The deck has 12 cards, so 12 steps are enough to reach the one wanted from wherever the deck
  // stands.
  for (let i = 0; i < 12 && !(await card.isVisible()); i++) {
    const before = await button(page, /Tap to flip\.$/).getAttribute('aria-label');
    await button(page, 'Next card').click();
    // Waits until another card is in front. Without this, isVisible, which answers at once, could
    // still judge the old one.
    await expect(button(page, /Tap to flip\.$/)).not.toHaveAttribute('aria-label', before ?? '');
  }
  await card.click();
  // The round was answered without a mistake, so right answers and questions are equal: a trap
  // asked twice shows "Quiz 2/2".
  const times = asked.filter((other) => other === id).length;
  // The card behind it may have the same on its back.
  await expect(button(page, new RegExp(`^${name}\\.`)).getByText(`Quiz ${times}/${times}`)).toBeVisible();
});

test('the deck turns in both ways, and the twelfth mark is celebrated once', async ({ page }) => {
  await page.goto('/play/reframe-cards');
  // Going back from the first card wraps around to the last one, Blaming.
  await button(page, 'Previous card').click();
  await expect(button(page, /^Blaming\./)).toBeVisible();
  await page.clock.runFor(500);
  const card = await button(page, /^Blaming\./).boundingBox();
  if (!card) throw new Error('There is no card');
  // A stroke of 190 pixels to the left turns to the next card, which after the last is card 1
  // again.
  await stroke(page, [card.x + 250, card.y + 200], [card.x + 60, card.y + 200]);
  for (let n = 1; n <= 12; n++) {
    await expect(page.getByText(`Card ${n} of 12`)).toBeVisible();
    await pressCalmly(page, 'Mark as learned');
    await expect(button(page, 'Learned')).toBeVisible();
    // Checks both ways: the message must be missing after cards 1 to 11 and present after card 12.
    await expect(page.getByText(/^All 12 traps learned/)).toBeVisible({ visible: n === 12 });
    if (n < 12) await button(page, 'Next card').click();
  }
  await page.clock.runFor(4000);
  await expect(page.getByText(/^All 12 traps learned/)).toBeHidden();
});
