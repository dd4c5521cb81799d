/*
 * Runs the quick desk routine from the start screen to the summary and compares the save it leaves
 * with the one it began from. The QUICK table drives the main loop: its seconds decide how far the
 * page clock jumps, so a stretch of another length or order makes a later check fail. The texts
 * must lie within the small viewport, not merely exist on the page.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, test } from './app';

const KEY = 'ombri.save.desk-stretch';
const before = { v: 1, program: 'full', length: 'standard', sessions: 6, ms: 1_000_000, lastDay: '2026-03-07', streak: 2 };

test.use({ viewport: { width: 360, height: 640 }, stored: { 'ombri.settings': { onboarded: true }, [KEY]: before } });

/**
 * Takes the last match, since the same text may stand in more than one place and a strict lookup
 * would then fail.
 */
const says = (page: Page, text: string) => expect(page.getByText(text, { exact: true }).last()).toBeInViewport();

/** Each stretch, and the seconds of one side. */
const QUICK = [
  ['Neck Side Tilt', 9, 'both'],
  ['Look Over Your Shoulder', 6, 'both'],
  ['Chin Tucks', 10],
  ['Shoulder Rolls', 15],
  ['Overhead Reach', 15],
  ['Seated Side Bend', 9, 'both'],
  ['Chest Opener', 15],
  ['Seated Twist', 9, 'both'],
  ['Cross-Body Shoulder', 9, 'both'],
  ['Wrist Circles', 12],
  ['Seated Forward Fold', 15],
  ['Leg Extensions', 7, 'both'],
] as const;

test('a whole quick routine', async ({ page }) => {
  await page.goto('/play/desk-stretch');
  await page.getByRole('tab', { name: 'Quick' }).click();
  await says(page, '12 stretches · 3:00');
  await button(page, 'Preview Neck Side Tilt').click();
  await says(page, 'Preview · Neck Side Tilt');
  await button(page, 'Start stretching').click();
  await expect(page.getByText('Preview · Neck Side Tilt')).toBeHidden();

  await button(page, 'Pause').click();
  // A minute is longer than the whole first stretch, 2 × 9 seconds, so a pause that did not hold
  // would have moved on.
  await page.clock.fastForward(60_000);
  await says(page, 'Move 1 of 12');
  // Starts from the beginning, so that the first side has its full 9 seconds again when the loop
  // begins.
  await button(page, 'Restart').click();
  for (const [i, [name, seconds, sides]] of QUICK.entries()) {
    // Stretches marked 'both' take two turns, right before left; the others take one turn with no
    // side to check. Six of the twelve have sides, which makes 18 turns.
    for (const side of sides ? ['Right side', 'Left side'] : ['']) {
      await says(page, name);
      await says(page, `Move ${i + 1} of 12`);
      if (side) await says(page, side);
      // A ratio of 1 asks for the whole button on the screen, not just an edge of it.
      await expect(button(page, 'Next stretch')).toBeInViewport({ ratio: 1 });
      await page.clock.fastForward(seconds * 1000);
    }
  }

  await says(page, 'Nicely stretched');
  await expect(page.getByLabel('Time 3:00')).toBeVisible();
  await expect(page.getByLabel('Day streak 3')).toBeVisible();
  await button(page, 'Done').click();
  await says(page, 'Full body');
  await page.clock.fastForward(1000);
  // The turns add up to 180 seconds, the 3:00 shown, so ms grows from 1,000,000 to 1,180,000. The
  // day follows lastDay directly, so the streak goes from 2 to 3. The program stays as it was, and
  // toEqual allows no extra field.
  const after = { ...before, length: 'quick', sessions: 7, ms: 1_180_000, lastDay: '2026-03-08', streak: 3 };
  await expect.poll(async () => (await stored(page))[KEY]).toEqual(after);
});
