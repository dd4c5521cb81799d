/*
 * Tests the breathing exercises from the hub to the end of a session. Time is driven through the
 * page's clock: `breathe` steps through a session in short frames, and single waits let saves and
 * screens catch up. Results are read both from the screen and from storage. The last two tests use
 * a small phone, where room and scrolling matter.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, test } from './app';
import { swipeUp } from './fingers';

/** Time passes in the longest frames that a breath goes along with. */
async function breathe(page: Page, secs: number) {
  // Ten steps of 100 ms make a second. One long jump would reach the app as a single frame, and a
  // breath does not go along with one that long.
  for (let frame = 0; frame < 10 * secs; frame++) await page.clock.fastForward(100);
}

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

test('a minute of box breathing, after one that was only begun', async ({ page }) => {
  await page.goto('/play/box-breathing');
  await button(page, 'Options').click();
  await page.getByRole('tab', { name: '1 min' }).click();
  await button(page, 'Begin').dblclick(); // a hurried finger does not pause what it has just begun
  await expect(page.getByText('Get comfortable')).toBeVisible();
  await breathe(page, 8);
  await button(page, 'End session').click();

  await button(page, 'Begin').click();
  // Box breathing takes 16 seconds a round, so a minute becomes four rounds, or 64 seconds. The
  // rest of the 68 goes to getting comfortable and to the pause at the end.
  await breathe(page, 68);
  await expect(page.getByText('Well breathed')).toBeHidden(); // the scene rests first
  await breathe(page, 4);
  await expect(page.getByText('Well breathed')).toBeVisible();
  await expect(page.getByText('Box · 4-4-4-4 · 1:04')).toBeVisible();
  await button(page, 'Done').click();
  await expect(page.getByText('Last: 1.1 min')).toBeVisible();
  await page.clock.runFor(1000);
  // One session, though two were begun: the one ended after 8 seconds adds neither to the count
  // nor to the time.
  expect((await stored(page))['ombri.save.box-breathing:prefs']).toMatchObject({ len: 1, sessions: 1, totalMs: 64_000, lastMs: 64_000 });
  // The record is kept in seconds, the times above in milliseconds.
  expect((await stored(page))['ombri.stats']).toMatchObject({ best: { 'box-breathing:longest': 64 } });
});

test('the hub leads with the pattern opened last, and the visit is its own', async ({ page }) => {
  await page.goto('/play/breathe');
  // Finds the cards by a full stop and a space within their names, which the hub's other buttons
  // must therefore not have.
  const patterns = page.getByRole('button', { name: /\. / });
  await expect(patterns).toHaveCount(13);
  await expect(patterns.first()).toContainText('Box Breathing');
  await button(page, /^Sleepy Breath/).click();
  await expect(page.getByText('Sleepy · 4/6 → 6/9')).toBeVisible();
  await button(page, 'Add to favourites').click();
  await button(page, 'Patterns').click();
  await expect(patterns.first()).toContainText('Last time · Slower and dimmer until you drift');

  await page.clock.runFor(5000);
  await button(page, 'Close').click();
  await expect(page.getByRole('tab', { name: 'Today' })).toBeVisible();
  await page.clock.runFor(1000);
  // The pattern is the favourite, but the visit belongs to the hub it was opened from: one play of
  // `breathe`, and no entry for the pattern in `recents`.
  expect((await stored(page))['ombri.stats']).toMatchObject({
    favorites: ['sleep-breath'],
    recents: ['breathe'],
    plays: { breathe: { count: 1 } },
  });
});

test('on a small phone Begin is in sight, and the words of a breath keep their place', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await page.goto('/play/custom-breath');
  // A ratio of 1 asks for the whole button, not just its upper edge.
  await expect(button(page, 'Begin')).toBeInViewport({ ratio: 1 });

  await page.goto('/play/ocean-breath');
  await button(page, 'Begin').click();
  const top = async (word: string) => (await page.getByText(word, { exact: true }).boundingBox())?.y;
  await breathe(page, 3);
  await expect(page.getByText('Tide in')).toBeVisible();
  const above = await top('Tide in'); // over two lines, the next over one
  // Nine seconds in, the tide has turned. The shorter words must start at the same height as the
  // longer ones, or the text would jump with each breath.
  await breathe(page, 6);
  await expect(page.getByText('Tide out')).toBeVisible();
  expect(await top('Tide out')).toBe(above);
});

test('a swipe that begins on a slider scrolls the page and leaves the rhythm alone', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await page.goto('/play/custom-breath');
  const slider = page.getByRole('slider', { name: 'Breathe in seconds' });
  await expect(slider).toHaveAttribute('aria-valuenow', '4');
  await page.clock.runFor(1000);
  await swipeUp(slider);
  await expect(slider).toHaveAttribute('aria-valuenow', '4');
  // The counterpart to the swipe: a plain tap does move the slider, so the value above did not
  // stay merely because nothing reached it.
  await slider.tap();
  await expect(slider).not.toHaveAttribute('aria-valuenow', '4');
});
