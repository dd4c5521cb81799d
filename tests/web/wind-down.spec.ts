/*
 * Follows the evening routine from ticking off steps through breathing to sleep sounds, then tests
 * two edges: a list at its limit of twelve steps, and a sound that fades out. Each group lays its
 * own saved state over a shared base before the page opens. The evening moves the page's clock by
 * hand, while the sound group waits in real time and measures how loud the output is.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, test } from './app';
import { levels, listen } from './listen';

const SETTINGS = { 'ombri.settings': { onboarded: true, askAfterPlay: false, name: 'Ana' } };
const STEPS = [
  { id: 'lights', label: 'Dim the lights', icon: 'lightbulb-night-outline' },
  { id: 'water', label: 'Drink a glass of water', icon: 'cup-water' },
  { id: 'teeth', label: 'Brush your teeth', icon: 'toothbrush' },
];
/** Finished yesterday. */
const SAVED = {
  ...{ v: 1, steps: STEPS, checked: ['lights', 'water', 'teeth'], night: '2026-3-6', streak: 1, nights: 3, lastNight: '2026-3-6' },
  ...{ pattern: 'slow', cycles: 3, sound: 'brown-noise', volume: 0.6, timer: 30, bg: 'off' },
};

// One day after the saved night. Dates in the save count months from one without padding, so
// '2026-3-6' is yesterday, and finishing tonight carries the streak from 1 to 2.
test.use({ now: '2026-03-07T22:00:00+01:00' });

const step = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true });
const saved = async (page: Page) => (await stored(page))['ombri.save.wind-down'];

test.describe('an evening', () => {
  test.use({ stored: { ...SETTINGS, 'ombri.save.wind-down': SAVED } });

  test('goes from the first step to sleep, and the next one begins anew', async ({ page }) => {
    test.slow();
    await page.goto('/play/wind-down');
    // The save has all three steps checked, but for the night before, so a new evening starts with
    // none done.
    await expect(page.getByText('0 of 3 done')).toBeVisible();

    await button(page, 'Edit routine').click();
    await page.getByLabel('New step name').fill('  Read a few pages ');
    await button(page, 'Icon book-open-variant').click();
    await button(page, 'Add step').click();
    // nth counts from zero, so this is the button of the fourth step, the one just added. It moves
    // above the teeth to place 3.
    await button(page, 'Move up').nth(3).click();
    await expect(page.getByLabel('Step 3 name')).toHaveValue('Read a few pages');
    await button(page, 'Remove Drink a glass of water').click();
    // An emptied name is allowed: the step stays in the list and shows up as "Untitled step"
    // below.
    await page.getByLabel('Step 1 name').fill('');
    await button(page, 'Done').click();

    for (const name of ['Untitled step', 'Read a few pages']) await step(page, name).click();
    await expect(page.getByText('2 of 3 done')).toBeVisible();
    await step(page, 'Brush your teeth').click();
    await expect(page.getByText('Routine complete · 2 nights in a row')).toBeVisible();
    await page.clock.runFor(1000);
    await button(page, 'Breathe & settle').click();

    await expect(page.getByText('Breath 1 of 3')).toBeVisible();
    // Three breaths fit into 30 seconds of the page's clock: after 24 the third is under way, and
    // 6 more finish it.
    await page.clock.runFor(24_000);
    await expect(page.getByText('Breath 3 of 3')).toBeVisible();
    await page.clock.runFor(6000);
    await expect(page.getByText('Sleep sounds are on their way')).toBeVisible();
    await page.clock.runFor(2500);
    await expect(page.getByText('Goodnight, Ana. Close your eyes whenever you’re ready.')).toBeVisible();
    // The saved timer of 30 counts minutes. The pattern leaves room for up to ten seconds that may
    // have passed before the text is read.
    await expect(page.getByText(/^Brown Noise fades out in (30:00|29:5\d)$/)).toBeVisible();

    // Once the controls have sunk, the first touch only brings them back.
    const ocean = button(page, 'Ocean Waves');
    await page.clock.runFor(14_000);
    // The place is measured so that the tap can go to bare coordinates, as a finger would on a
    // dark screen. It lands where Ocean Waves lies, yet Brown Noise must still be the chosen sound
    // afterwards.
    const { x = 0, y = 0 } = (await ocean.boundingBox()) ?? {};
    await page.touchscreen.tap(x + 20, y + 20);
    await page.clock.runFor(1000);
    await expect(button(page, 'Brown Noise')).toHaveAttribute('aria-pressed', 'true');
    await ocean.click();
    await expect(page.getByText(/^Ocean Waves fades out in 29:\d\d$/)).toBeVisible();
    // The finished evening adds one to both counts of the save: the streak goes from 1 to 2 and
    // the nights from 3 to 4.
    await expect.poll(() => saved(page)).toMatchObject({ sound: 'ocean', streak: 2, nights: 4, lastNight: '2026-3-7' });

    // A full day later it is the evening of 8 March. The streak of 2 still stands, the ticks are
    // gone, and the edited steps have stayed; ticking them all makes it 3.
    await page.clock.fastForward('24:00:00');
    await page.reload();
    await expect(page.getByText('0 of 3 done')).toBeVisible();
    await expect(page.getByText('2 nights', { exact: true })).toBeVisible();
    for (const name of ['Untitled step', 'Read a few pages', 'Brush your teeth']) {
      await expect(step(page, name)).not.toBeChecked();
      await step(page, name).click();
    }
    await expect(page.getByText('Routine complete · 3 nights in a row')).toBeVisible();
  });
});

test.describe('twelve steps', () => {
  // The ids run from s0 to s11, the labels from Step 1 to Step 12.
  const steps = Array.from({ length: 12 }, (_, i) => ({ id: `s${i}`, label: `Step ${i + 1}`, icon: 'paw' }));
  test.use({ stored: { ...SETTINGS, 'ombri.save.wind-down': { ...SAVED, steps } } });

  test('are the most, can be carried on by tapping on, and are named above the keyboard', async ({ page }) => {
    await page.goto('/play/wind-down');
    await button(page, 'Edit routine').click();
    await page.getByLabel('New step name').fill('One more');
    await page.getByLabel('New step name').press('Enter');
    await expect(page.getByText('Add a step (max 12)')).toBeVisible();
    await expect(button(page, 'Add step')).toBeDisabled();
    // Enter on a full list adds nothing, and the typed text is kept rather than lost.
    await expect(page.getByLabel('New step name')).toHaveValue('One more');

    // The other step lies under the finger after the first tap.
    const { x = 0, y = 0 } = (await button(page, 'Move up').nth(3).boundingBox()) ?? {};
    // Both taps hit the same spot, at place 4. The first lifts Step 4 to place 3, which puts Step
    // 3 under the finger. If the second tap moved Step 3, the old order would be back and place 2
    // would hold Step 2; it has to carry Step 4 on to place 2 instead.
    for (let tap = 0; tap < 2; tap++) {
      await page.touchscreen.tap(x + 18, y + 18);
      await page.waitForTimeout(450);
    }
    await expect(page.getByLabel('Step 2 name')).toHaveValue('Step 4');

    const last = page.getByLabel('Step 12 name');
    await last.click();
    // The lower viewport takes the part of a keyboard that opens while the last field has the
    // focus.
    await page.setViewportSize({ width: 412, height: 480 });
    await page.waitForTimeout(500);
    await expect(last).toBeInViewport({ ratio: 1 });
    // Being in the viewport is not enough, as the field must also begin above the Done button. If
    // that button has no box, the limit is 0 and the check fails.
    expect((await last.boundingBox())?.y).toBeLessThan((await button(page, 'Done').boundingBox())?.y ?? 0);
  });
});

test.describe('a sleep sound', () => {
  // A timer of 0.15 minutes is 9 seconds, short enough to wait out in real time and the reason why
  // the countdown below reads 0:0 and one digit.
  test.use({ stored: { ...SETTINGS, 'ombri.save.wind-down': { ...SAVED, volume: 1, timer: 0.15, bg: 'rain' } } });

  test('fades away, comes back at a touch, and leaves the evening its rain', async ({ page }) => {
    await listen(page);
    // Takes the latest of the measured levels; if there are none, it counts as silence.
    const loudness = async () => (await levels(page, 100)).at(-1)?.level ?? 0;
    await page.goto('/play/wind-down');
    // No sleep sound has been started yet, so what is heard here is the rain of the routine.
    await expect.poll(loudness).toBeGreaterThan(0.0005);
    await button(page, 'Sleep sounds').click();
    await expect(page.getByText('The sound has faded. Sleep well.')).toBeVisible({ timeout: 30_000 });
    await expect.poll(loudness).toBeLessThan(0.0001);

    await page.touchscreen.tap(206, 300); // the controls may have sunk meanwhile
    await page.waitForTimeout(500);
    await button(page, 'Pink Noise').click();
    // Choosing a sound after the fade starts the countdown afresh.
    await expect(page.getByText(/^Pink Noise fades out in 0:0\d$/)).toBeVisible();
    await expect.poll(loudness).toBeGreaterThan(0.0005);
    await button(page, 'Back to routine').click();
    await page.waitForTimeout(12_000); // the timer would have ended by now
    // Twelve seconds are more than the timer's nine. Going back must have called the timer off for
    // the rain, or it would be silent by now.
    expect(await loudness()).toBeGreaterThan(0.0005);
  });
});
