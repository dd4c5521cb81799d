/*
 * Reads a bedtime story from the shelf to its end, at two text sizes. Progress is measured by the
 * height at which one known paragraph stands on the screen: it shrinks as the story scrolls on.
 * Since scrolling and saving go on by themselves, places are polled, or awaited with `settled`,
 * before they are compared or the page is reloaded.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, test } from './app';
import { swipeUp } from './fingers';

const QUIET = {
  v: 1,
  progress: {},
  done: [],
  last: null,
  size: 19,
  serif: true,
  spacing: 'comfy',
  theme: 'night',
  dim: 0,
  speed: 5,
  ambient: 'none',
  vol: 0.45,
};

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false }, 'ombri.save.bedtime-stories': QUIET } });

const paragraph = (page: Page) => page.getByText(/^Around the lamp stood the lens/);
/** Where on the screen a paragraph in the middle of the story stands. */
const place = async (page: Page) => (await paragraph(page).boundingBox())?.y ?? Number.NaN;
/** What does not change any more, such as where the page stands once it has run out and come in. */
async function settled<Value>(look: () => Promise<Value>) {
  // Two looks in a row, 300 ms apart, must be equal. They are compared with `===`, so an object
  // read anew would not match and has to be turned into text first. NaN, the place of a missing
  // paragraph, does not equal itself and so does not count as settled.
  let [before, now]: (Value | undefined)[] = [];
  const rests = async () => {
    [before, now] = [now, await look()];
    return now === before;
  };
  await expect.poll(rests, { intervals: [300] }).toBe(true);
  return now as Value;
}
const saved = async (page: Page) => (await stored(page))['ombri.save.bedtime-stories'];

for (const scale of [1, 1.3]) {
  test(`read a story to its end, with text ${scale} times as large`, async ({ page }) => {
    test.slow();
    // Runs again at the reload, so the text keeps its size there.
    await page.addInitScript(`globalThis.ombriFontScale = ${scale}`);
    await page.goto('/play/bedtime-stories');
    await button(page, 'The Lighthouse Keeper’s Cat, 6 minutes').click();

    // It scrolls by itself, waits for the finger, and goes on from there.
    await button(page, 'Start auto-scroll').click();
    const top = await place(page);
    // 20 points up without a touch show that it scrolls by itself.
    await expect.poll(() => place(page)).toBeLessThan(top - 20);
    await swipeUp(page.getByText(/^One June there was a cat/), 300);
    // The swipe asks for 300 points, and 250 are enough to tell it from the slow scrolling.
    await expect.poll(() => place(page)).toBeLessThan(top - 250);
    const dragged = await place(page);
    await expect.poll(() => place(page)).toBeLessThan(dragged - 20);
    await button(page, 'Pause auto-scroll').click();

    // The next evening it opens at the same line.
    const left = await settled(() => place(page));
    await page.clock.fastForward(2500); // it is kept a little later
    await settled(async () => JSON.stringify(await saved(page)));
    await page.reload();
    await button(page, 'Continue The Lighthouse Keeper’s Cat').click();
    // The line may be off by 30 points, or 39 with the larger text.
    await expect.poll(async () => Math.abs((await place(page)) - left)).toBeLessThan(30 * scale);
    const back = await settled(() => place(page));
    await button(page, 'Back to the shelf').first().click();
    await button(page, 'Continue The Lighthouse Keeper’s Cat').click();
    // Without a reload in between, the place has to be met almost exactly.
    await expect.poll(async () => Math.abs((await place(page)) - back)).toBeLessThan(2);

    // Started from the very end, the scrolling has nothing left to do and finishes the story.
    await page.getByText('The end. Sleep well.').scrollIntoViewIfNeeded();
    await button(page, 'Start auto-scroll').click();
    await expect(page.getByText('The Lighthouse Keeper’s Cat · 6 minutes. Let the story settle, and rest.')).toBeVisible();
    await expect(page.getByLabel('Stories read 1/12')).toBeVisible();
    await button(page, 'Stay here').click();
    await expect(button(page, 'Start auto-scroll')).toBeVisible();
    // The heading belongs to the closing screen, which is gone, while the same words still stand
    // at the end of the text.
    await expect(page.getByRole('heading', { name: 'The end' })).toBeHidden();
    await expect(page.getByText('The end', { exact: true })).toBeVisible();
    await button(page, 'Back to the shelf').first().click();
    await expect(button(page, 'The Lighthouse Keeper’s Cat, 6 minutes, read')).toBeVisible();
    await expect(page.getByText('Once upon a time…')).toBeVisible();
    await expect.poll(() => saved(page)).toMatchObject({ done: ['lighthouse-cat'], last: 'lighthouse-cat' });
  });
}
