/*
 * Writes a worry or a thought with one rare word in it, lets it burn or fly away, and looks for
 * that word in all that traces reads from the browser. The journal may keep only that something
 * was released, and how. The search is also made before the release, while the text can still be
 * edited. Long waits are passed by running page.clock instead of in real time.
 */
import type { Page } from '@playwright/test';
import { button, expect, press, stored, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true } } });

/** Whoever finds it anywhere has found what should be gone. */
const RARE = 'quixotry';

/** Everything that the browser keeps, after all that is saved late has been saved. */
async function traces(page: Page) {
  await page.clock.runFor(1000);
  const kept = await stored(page);
  // Spreading turns both storages into plain objects, so that their keys and values are written
  // out and searched together with the cookies.
  const rest = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }, document.cookie]));
  expect(JSON.stringify(kept) + rest).not.toContain(RARE);
  // Before the first release there may be no list yet; an empty one lets the tests compare with
  // [].
  return kept['ombri.journal']?.released ?? [];
}

async function layPaper(page: Page) {
  await page.goto('/play/worry-burn');
  await expect(button(page, "I'm ready to let it go")).toBeDisabled();
  await button(page, "Start with: I'm afraid…").click();
  const worry = page.getByRole('textbox', { name: 'Write your worry' });
  await expect(worry).toHaveValue("I'm afraid ");
  // fill replaces the whole text, so the words of the starter are written again.
  await worry.fill(`I'm afraid of my ${RARE}`);
  await press(page, "I'm ready to let it go");
  // A locator looks the paper up at each use, so it still serves after the note was edited and
  // while the label changes.
  return button(page, /^Paper with your worry/);
}

/** Lets time pass until something is said. */
const passUntil = (page: Page, words: string) =>
  expect(async () => {
    // Every try moves the page on by half a second, so 30 seconds of burning take about 60 tries.
    // isVisible answers at once and does not hold up the clock.
    await page.clock.runFor(500);
    expect(await page.getByText(words).isVisible()).toBe(true);
  }).toPass({ intervals: [10], timeout: 100_000 });

/** Holds the paper at a corner until it is gone. */
async function burn(page: Page) {
  const { x, y, width, height } = (await button(page, /^Paper with your worry/).boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  // A paper at (50, 100), 300 wide and 400 high, is held at (290, 340). The button stays down
  // until the ash is announced.
  await page.mouse.move(x + 0.8 * width, y + 0.6 * height);
  await page.mouse.down();
  await passUntil(page, 'It is only ash now.');
  await page.mouse.up();
}

test('a burned worry leaves nothing but the fact that it was let go', async ({ page }) => {
  test.setTimeout(120_000);
  const paper = await layPaper(page);
  await press(page, 'Edit the note');
  await expect(page.getByRole('textbox', { name: 'Write your worry' })).toHaveValue(`I'm afraid of my ${RARE}`);
  expect(await traces(page)).toEqual([]);
  await press(page, "I'm ready to let it go");
  await expect(paper).toHaveAccessibleName('Paper with your worry. Press and hold to burn it.');

  await burn(page);
  await page.clock.runFor(3000);
  await expect(page.getByText('Worries burned')).toBeVisible();
  expect(await traces(page)).toEqual([expect.objectContaining({ method: 'burn' })]);
  await press(page, 'Burn another');
  await expect(page.getByRole('textbox', { name: 'Write your worry' })).toHaveValue('');
});

test('the paper is lit from the keyboard, and burns where the shaders fail', async ({ page }) => {
  test.setTimeout(120_000);
  await page.addInitScript(() => {
    let library: { RuntimeEffect: { Make(text: string): unknown } };
    Object.defineProperty(globalThis, 'CanvasKit', {
      // The setter catches the library at the moment it is assigned and wraps Make before the page
      // can use it; the getter hands out the same object.
      get: () => library,
      set(loaded: typeof library) {
        library = loaded;
        const make = loaded.RuntimeEffect.Make.bind(loaded.RuntimeEffect);
        // null is what CanvasKit returns for a shader that does not compile. Only the shader with
        // this text fails, the others are made as usual.
        loaded.RuntimeEffect.Make = (text, ...rest) => (text.includes('uniform shader held') ? null : make(text, ...rest));
      },
    });
  });
  const paper = await layPaper(page);
  await paper.press('Enter');
  await page.clock.runFor(300);
  await expect(paper).toHaveAccessibleName('Paper with your worry, 0% burned. Press and hold to burn it.');
  await expect(page.getByText('Hold again to fan the flame')).toBeVisible();
  await burn(page);
  expect(await traces(page)).toHaveLength(1);
});

test('a thought leaves with its balloon, and nothing of it stays', async ({ page }) => {
  test.setTimeout(180_000);
  await page.goto('/play/thought-balloon');
  const thought = page.getByRole('textbox', { name: 'Write your thought' });
  await thought.fill(`My ${RARE}`);
  await press(page, 'Tie it to the balloon');
  await press(page, 'Edit the thought');
  await page.clock.runFor(1500);
  await expect(thought).toHaveValue(`My ${RARE}`);
  expect(await traces(page)).toEqual([]);

  await press(page, 'Tie it to the balloon');
  await page.waitForTimeout(450);
  // The second click must not release the thought again: the list below has exactly one entry, and
  // still one when the flight is over.
  await button(page, 'Let go').dblclick();
  await expect(page.getByText('There it goes…')).toBeVisible();
  expect(await traces(page)).toEqual([expect.objectContaining({ method: 'thought-balloon' })]);

  await page.setViewportSize({ width: 240, height: 400 }); // fewer pixels: half a minute of flight is drawn frame by frame
  await passUntil(page, 'It is out of sight now.');
  await page.clock.runFor(3000);
  await expect(page.getByText('Thoughts let go')).toBeVisible();
  expect(await traces(page)).toHaveLength(1);
  await press(page, 'Another balloon');
  await expect(thought).toHaveValue('');
});
