/*
 * Scatters food until more than two bites are saved, reloads, and compares the settings with the
 * save as it is then.
 */
import { expect, stored, test } from './app';

test('fed koi keep their bites', async ({ page }) => {
  await page.goto('/play/koi-pond');
  await page.getByRole('tab', { name: 'Feed the koi' }).click();
  const pond = page.getByRole('img', { name: 'Koi pond. Tap to scatter food.' });
  const bites = async () => (await stored(page))['ombri.save.koi-pond']?.fed ?? 0;
  // The tap is inside the block, so each new try feeds again until enough was eaten.
  await expect(async () => {
    await pond.click({ position: { x: 200, y: 380 } });
    await page.waitForTimeout(1500);
    expect(await bites()).toBeGreaterThan(2);
  }).toPass();

  await page.reload();
  await page.getByRole('button', { name: 'Settings' }).click();
  const kept = (await stored(page))['ombri.save.koi-pond']?.eaten as number[];
  const hungry = kept.findIndex((count) => count > 0);
  const name = ['Hana', 'Kin', 'Yuki', 'Sumi', 'Momo', 'Sora', 'Kiku', 'Kuri'][hungry];
  const row = page.getByText(name, { exact: true }).locator('../..');
  // Neighbouring texts join without a space: 3 bites at 104% read "3104% size".
  await expect(row).toContainText(new RegExp(`${kept[hungry]}10\\d% size`));
});
