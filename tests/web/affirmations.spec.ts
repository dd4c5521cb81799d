/*
 * Plays through the deck of affirmations: one test writes, auto-plays and deletes own cards, the
 * other swipes, takes back and keeps cards. Both read the position from labels such as "Card
 * 1/150". Time is moved by the page's clock, while a drag waits in real time. Both start without a
 * saved deck, so the counts begin at 0.
 */
import type { Page } from '@playwright/test';
import { button, expect, press, stored, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true } } });

const card = (page: Page, text: string | RegExp) => page.getByRole('group', { name: text });
/**
 * Undefined until the app has saved a deck, which is why callers read it with `?.` and poll.
 */
const deck = async (page: Page) => (await stored(page))['ombri.save.affirmations'];

async function write(page: Page, text: string) {
  const field = page.getByRole('textbox', { name: 'Write your own affirmation' });
  await expect(field).toHaveCount(0); // the last one has sunk
  await button(page, 'Write your own').first().click();
  await field.fill(text);
  await page.clock.runFor(500); // what has just appeared takes no hurried tap
  // The second tap must not add the card again: two calls of `write` have to end at "Mine · 2".
  await button(page, 'Add to my deck').dblclick();
  await expect(card(page, `Mine affirmation: ${text.trim()}`)).toBeVisible();
}

/**
 * Drags the top card sideways by a share of its own width, to the left if negative. The pause
 * before letting go takes the speed out, so distance alone decides whether the card leaves.
 */
async function drag(page: Page, by: number) {
  const { x, y, width, height } = (await card(page, /affirmation: /).boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  const [from, middle] = [x + width / 2, y + height / 2];
  await page.mouse.move(from, middle);
  await page.mouse.down();
  await page.mouse.move(from + by * width, middle, { steps: 8 });
  await page.waitForTimeout(150); // without speed
  await page.mouse.up();
}

test('own cards are written, played and deleted', async ({ page }) => {
  await page.goto('/play/affirmations');
  await button(page, 'Mine · 0').click();
  await expect(page.getByText('Nothing written yet')).toBeVisible();
  await write(page, 'I am here.');
  await write(page, '  I can cook. ');
  await expect(button(page, 'Mine · 2')).toBeVisible();
  await expect(page.getByLabel('Mine 1/2')).toBeVisible();

  await button(page, 'Start slow auto-play').click();
  await expect(page.getByText('Read along slowly… breathe in, breathe out.')).toBeVisible();
  // Three words and a rest; then it flies out, and the next one is read.
  await page.clock.runFor(3 * 680 + 2600 + 1000);
  await expect(card(page, 'Mine affirmation: I am here.')).toBeVisible();

  await button(page, 'Write your own').click();
  await expect(page.getByText('Read along slowly… breathe in, breathe out.')).toBeHidden();
  // The second tap is not meant for the row that moves up.
  await button(page, 'Delete affirmation').first().dblclick();
  await expect(button(page, 'Delete affirmation')).toHaveCount(1);
  // The row that moved up takes a tap only after a moment; without this wait the next one could be
  // ignored.
  await page.clock.runFor(500);
  await button(page, 'Delete affirmation').click();
  await button(page, 'Cancel').click();
  await expect(page.getByText('Nothing written yet')).toBeVisible();
  await expect(button(page, 'Start slow auto-play')).toBeDisabled();
  // Saving may come later than the screen, hence the poll. An empty list shows that the deletions
  // were stored too.
  await expect.poll(async () => (await deck(page))?.mine).toEqual([]);
});

test('the deck is swiped, taken back and kept', async ({ page }) => {
  await page.goto('/play/affirmations');
  await expect(page.getByLabel('Card 1/150')).toBeVisible();
  // A fifth of the width is too little, and the card returns. Half of it, below, sends the card
  // off.
  await drag(page, 0.2);
  await expect(page.getByLabel('Card 1/150')).toBeVisible();
  await drag(page, 0.5);
  await expect(page.getByLabel('Card 2/150')).toBeVisible();

  // Taken back while it still leaves: a card lies on top, and can be swiped.
  await button(page, 'Next card').click();
  // Stops in the middle of the flight, so that the way back begins before the card has gone.
  await page.clock.runFor(300);
  await button(page, 'Previous card').click();
  await page.clock.runFor(1000);
  await expect(page.getByLabel('Card 1/150')).toBeVisible();
  // To the left also leads on to the next card, just as to the right.
  await drag(page, -0.5);
  await expect(page.getByLabel('Card 2/150')).toBeVisible();

  await card(page, /affirmation: /).dblclick();
  await expect(card(page, /In favourites$/)).toBeVisible();
  await card(page, /affirmation: /).dblclick(); // gives no second one, and takes none away
  await press(page, 'Favourites · 1');
  await expect(page.getByLabel('Favourites 1/1')).toBeVisible();
  // Both the favourite and the chosen filter have to survive: the page opens on "Favourites 1/1",
  // not on the whole deck.
  await page.reload();
  await expect(page.getByLabel('Favourites 1/1')).toBeVisible();
  await button(page, 'Stop keeping this affirmation').click();
  await expect(page.getByText('No favourites yet')).toBeVisible();
  // Leaving the empty filter starts the whole deck again at its first card.
  await button(page, 'Browse all cards').click();
  await expect(page.getByLabel('Card 1/150')).toBeVisible();
});
