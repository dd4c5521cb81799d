import { expect, test } from './app';

/** More than one screen can show. */
const favorites = ['slime', 'pop-it', 'popcorn', 'sudoku', 'kenken', 'maze', 'chess', 'harp', 'bloom', 'kalimba', 'hoops', 'bowling'];

test.use({ stored: { 'ombri.settings': { onboarded: true }, 'ombri.stats': { favorites, recents: ['slime'] } } });

test('whoever is sent to Explore sees the filter, however far down they had been', async ({ page }) => {
  await page.goto('/explore');
  await page.getByRole('button', { name: /^Fidget Toys\./ }).hover();
  await expect(async () => {
    await page.mouse.wheel(0, 2_000);
    await expect(page.getByRole('button', { name: /^Mind Tools\./ })).toBeInViewport({ timeout: 100 });
  }).toPass();

  await page.getByRole('tab', { name: 'Today' }).click();
  await page.getByRole('button', { name: 'See all: Recent' }).click();
  await expect(page.getByRole('button', { name: 'Favorites' })).toBeInViewport();
});
