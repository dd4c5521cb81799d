/*
 * Throws switches on a wall by tap, stroke and keyboard, and reads the result from the wall's
 * label, which counts the switches that are on. The first test plays from an empty wall and
 * reloads in between; the second starts from a save with two switches left and follows the wall to
 * its end and on to the next one.
 */
import type { Page } from '@playwright/test';
import { expect, stroke, test, uncovered } from './app';

const wall = (page: Page, text: string) => page.getByLabel(text, { exact: true });
/**
 * The name may be just a part, so 'row 2, column 1, off' finds the switch whatever its kind.
 */
const switchAt = (page: Page, name: string) => page.getByRole('button', { name });

test('switches go over under a tap and a stroke, and stay so over a reload', async ({ page }) => {
  await page.setViewportSize({ width: 412, height: 915 });
  await page.goto('/play/switch-board');
  await expect(wall(page, 'Wall 1, 0 of 24 on')).toBeAttached({ timeout: 30_000 });
  await uncovered(page);
  await switchAt(page, 'Lever, row 1, column 1, off').click();
  await expect(wall(page, 'Wall 1, 1 of 24 on')).toBeAttached();

  await page.reload();
  await expect(switchAt(page, 'Lever, row 1, column 1, on')).toBeAttached({ timeout: 30_000 });
  await uncovered(page);
  // The middle of a switch in page coordinates, for a stroke that works with points instead of
  // elements.
  const middle = async (name: string) => {
    const box = await switchAt(page, name).boundingBox();
    if (!box) throw new Error(`There is no ${name}`);
    return [box.x + box.width / 2, box.y + box.height / 2] as const;
  };
  // One finger down the first column and up the second: it starts on a switch that is off.
  const [left, first] = await middle('row 2, column 1, off');
  const [, last] = await middle('row 8, column 1, off');
  // The tap left one switch on and the stroke throws seven more, from row 2 down to row 8, which
  // makes 8.
  await stroke(page, [left, first], [left, last]);
  await expect(wall(page, 'Wall 1, 8 of 24 on')).toBeAttached();
});

test('the last two, by the keyboard, throw the fuse out, and another wall comes', async ({ page }) => {
  // One mark for each of the 24 switches: 19 on, one off, three on, one off, so 22 are on. Walls
  // count from 0 here, but from 1 in the label.
  const save = JSON.stringify({ wall: 0, on: `${'1'.repeat(19)}0${'1'.repeat(3)}0` });
  // Runs before the page's own scripts, so the game finds the save when it starts. It would run
  // again on a reload and put the 22 back.
  await page.addInitScript((text) => localStorage.setItem('file:/documents/godot-inbox/saves/switch_board.json', text), save);
  await page.goto('/play/switch-board');
  await expect(wall(page, 'Wall 1, 22 of 24 on')).toBeAttached({ timeout: 30_000 });
  for (const name of ['Button, row 5, column 4, off', 'Slide, row 8, column 1, off']) {
    await switchAt(page, name).press('Enter');
    // The same switch must now be found under the name that ends in "on".
    await expect(switchAt(page, name.replace(/off$/, 'on'))).toBeAttached();
  }
  await expect(wall(page, 'Wall 1, the fuse is out')).toBeAttached();
  await expect(wall(page, 'Wall 2, 0 of 24 on')).toBeAttached({ timeout: 60_000 });
});
