import type { Page } from '@playwright/test';
import { expect, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false } } });

const glass = (page: Page, n: number) => page.getByRole('button', { name: new RegExp(`^Glass ${n}:`) });

const open = async (page: Page) => {
  await page.goto('/play/water-sort');
  await expect(glass(page, 1)).toBeVisible({ timeout: 60_000 });
};

test('water is poured by touch and as a list, and stands there after a reload', async ({ page }) => {
  test.setTimeout(240_000);
  await open(page);
  const mixed = (await glass(page, 1).getAttribute('aria-label')) ?? '';
  await glass(page, 1).click();
  await expect(glass(page, 1)).toHaveAttribute('aria-pressed', 'true');
  await glass(page, 5).click();
  await expect(glass(page, 5)).not.toHaveAccessibleName('Glass 5: empty');
  await glass(page, 2).press('Enter');
  await glass(page, 6).press('Enter');
  await expect(glass(page, 6)).not.toHaveAccessibleName('Glass 6: empty');

  await page.reload();
  await expect(glass(page, 6)).not.toHaveAccessibleName('Glass 6: empty', { timeout: 60_000 });
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(glass(page, 6)).toHaveAccessibleName('Glass 6: empty');
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(glass(page, 1)).toHaveAccessibleName(mixed);
});

test('hints lead to the flowers, and then there are more glasses', async ({ page }) => {
  test.setTimeout(240_000);
  await open(page);
  await glass(page, 1).click();
  await glass(page, 5).click();
  const more = page.getByRole('button', { name: 'More glasses' });
  const hint = page.getByRole('button', { name: 'Hint' });
  const sorted = page.getByText(/All is sorted/);
  while (!(await sorted.count())) {
    await hint.click();
    await page.getByRole('button', { name: /^(Pour|Go back)$/ }).click();
    await expect(hint.or(sorted).first()).toBeAttached();
  }
  await more.click({ timeout: 60_000 });
  await expect(page.getByRole('button', { name: /^Glass \d: full/ })).toHaveCount(0);
  await expect(hint).toBeVisible();
});
