import { expect, test } from './app';

test.use({ stored: { 'ombri.settings': { onboarded: true } } });

test('a tap beside a sheet closes it, a tap on it does not', async ({ page }) => {
  await page.goto('/play/box-breathing');
  await page.getByRole('button', { name: 'How to play' }).click();
  const title = page.getByRole('heading', { name: 'How it works' });
  await title.click();
  await expect(title).toBeVisible();
  await page.touchscreen.tap(200, 100);
  await expect(title).toBeHidden();
});
