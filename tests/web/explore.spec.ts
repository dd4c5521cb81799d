/*
 * Checks that the catalog keeps its place or gives it up as the way back to it demands. Someone
 * sent there by a link on Today must see the filter at the top, while someone closing a mini-app
 * must find the tile they left from. A third test searches with words of distress and expects help
 * whatever filter is on.
 */
import { expect, test, uncovered } from './app';

/** More than one screen can show. */
const favorites = ['slime', 'pop-it', 'popcorn', 'sudoku', 'kenken', 'maze', 'chess', 'harp', 'bloom', 'kalimba', 'hoops', 'bowling'];

test.use({ stored: { 'ombri.settings': { onboarded: true }, 'ombri.stats': { favorites, recents: ['slime'] } } });

test('whoever is sent to Explore sees the filter, however far down they had been', async ({ page }) => {
  await page.goto('/explore');
  // The wheel scrolls what is under the mouse, so it is first placed over the list.
  await page.getByRole('button', { name: /^Fidget Toys\./ }).hover();
  // The list may take several turns of the wheel, so each attempt scrolls further and looks only
  // briefly for the section far down.
  await expect(async () => {
    await page.mouse.wheel(0, 2_000);
    await expect(page.getByRole('button', { name: /^Mind Tools\./ })).toBeInViewport({ timeout: 100 });
  }).toPass();

  await page.getByRole('tab', { name: 'Today' }).click();
  await page.getByRole('button', { name: 'See all: Recent' }).click();
  // Explore was left scrolled far down, so this fails if the old position is kept.
  await expect(page.getByRole('button', { name: 'Favorites' })).toBeInViewport();
});

test('the catalog is still there after a while in a mini-app', async ({ page }) => {
  await page.goto('/explore');
  const tile = page.getByRole('button', { name: /^Soap Cutting\./ });
  // Three visits, so that a catalog which survives the first return but not a later one is
  // noticed.
  for (let visit = 0; visit < 3; visit++) {
    await tile.click();
    await expect(page.getByRole('button', { name: 'Close' })).toBeVisible();
    await uncovered(page);
    await page.evaluate(() => document.fonts.ready.then(() => {})); // one that is still on its way would be given up
    await page.clock.fastForward(20_000);
    await page.getByRole('button', { name: 'Close' }).click();
    // In view, not merely present: the tile must be where it was when it was clicked.
    await expect(tile).toBeInViewport();
  }
});

test('whoever may be in danger finds help above all results, whatever filter is on', async ({ page }) => {
  await page.goto('/explore');
  await page.getByRole('button', { name: 'Calm Arcade', exact: true }).click();
  await page.getByRole('textbox', { name: 'Search apps' }).fill('i don’t want to live');
  await expect(page.getByText(/^If you are in danger or thinking about harming yourself, please call/)).toBeInViewport();
  // Help takes the place of the message for an empty result. SOS Calm can be opened from here as
  // well, although another category is chosen.
  await expect(page.getByText('Nothing matches')).toBeHidden();
  await page.getByRole('button', { name: /^SOS Calm/ }).click();
  await expect(page.getByRole('button', { name: 'Start the calm sequence' })).toBeVisible();
});
