/*
 * Follows a choice of fish from the sheet into storage, over a reload and back into the tank. It
 * starts from a saved tank with one neon tetra, so the counts are known. At the end it feeds the
 * fish and looks for a name on the water.
 */
import { button, expect, stored, test } from './app';

const QUIET = { v: 1, counts: { neon: 1 }, light: 'moon', ambient: 'none', vol: 0.5, fed: 0 };

test.use({ stored: { 'ombri.settings': { onboarded: true, askAfterPlay: false }, 'ombri.save.aquarium': QUIET } });

test('choose fish, and find them in the tank the next night', async ({ page }) => {
  await page.goto('/play/aquarium');
  await button(page, 'Choose fish').click();
  await expect(page.getByText(/^1\/30 fish in the tank/)).toBeVisible();
  await button(page, 'Remove a Neon Tetra').click();
  await expect(button(page, 'Remove a Neon Tetra')).toBeDisabled();
  for (let i = 0; i < 3; i++) await button(page, 'Add a Betta').click();
  // Three is the most of this kind, although the tank has room for 30.
  await expect(button(page, 'Add a Betta')).toBeDisabled();
  await expect(page.getByText(/^3\/30 fish in the tank/)).toBeVisible();
  // Polled before the reload, which could otherwise come before the save.
  await expect.poll(async () => (await stored(page))['ombri.save.aquarium']).toMatchObject({ counts: { neon: 0, betta: 3 } });

  await page.reload();
  await button(page, 'Choose fish').click();
  await expect(page.getByText(/^3\/30 fish in the tank/)).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Your fish')).toBeHidden();

  // They come to be fed, and under the finger each has a name.
  const water = button(page, 'Aquarium. Tap to feed the fish.');
  const name = page.getByText('Betta', { exact: true }).first();
  // Fish swim, so one tap may miss. Each try taps again and gives the name half a second.
  await expect(async () => {
    await water.tap({ position: { x: 200, y: 300 } });
    await expect(name).toBeVisible({ timeout: 500 });
  }).toPass({ timeout: 25_000 });
  await expect.poll(async () => (await stored(page))['ombri.save.aquarium']?.fed).toBeGreaterThan(0);
  await expect(name).toBeHidden();
});
