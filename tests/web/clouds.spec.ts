import { expect, stored, test } from './app';

const settings = { 'ombri.settings': { onboarded: true, askAfterPlay: false } };
const RARE = 'quincunx';

// Fewer points are drawn sooner.
test.use({ viewport: { width: 320, height: 480 } });

test.describe('cloud watching', () => {
  test.use({ stored: { ...settings, 'ombri.save.cloud-watching': { v: 1, released: 4, mode: 'day', wind: 'still', sound: true } } });

  test('a thought goes with its cloud, is counted, and is written down nowhere', async ({ page }) => {
    await page.goto('/play/cloud-watching');
    const sky = page.getByRole('img', { name: 'Sky with drifting clouds' });
    const bar = page.getByRole('textbox', { name: "What's on your mind?" });
    const send = page.getByRole('button', { name: 'Place on the nearest cloud' });
    const cloud = { x: 110, y: 85 };
    await page.clock.runFor(2000);
    await sky.click({ position: cloud });
    await expect(page.getByText('Write a thought below, then tap a cloud')).toBeVisible();
    await expect(send).toBeDisabled();

    await bar.fill(`${RARE} 😟`);
    await page.waitForTimeout(600); // while it stands there, a draft would be saved
    await page.clock.runFor(2600);
    await expect(page.getByText('Now tap a cloud to give it your thought')).toBeVisible();
    await sky.click({ position: cloud });
    await expect(bar).toHaveValue('');
    await sky.click({ position: cloud });
    await expect(page.getByText('That cloud is already carrying a thought')).toBeVisible();

    await page.getByRole('button', { name: 'Switch to dusk' }).click();
    await expect(page.getByRole('button', { name: 'Switch to day' })).toBeVisible();
    await page.clock.runFor(20_000);
    await expect(page.getByText('1 thought has drifted away')).toBeVisible();
    await expect.poll(async () => (await stored(page))['ombri.save.cloud-watching']).toMatchObject({ released: 5, mode: 'dusk' });

    const all = await stored(page);
    expect(all['ombri.journal']?.released).toEqual([expect.objectContaining({ method: 'cloud-watching' })]);
    const kept = JSON.stringify(all) + (await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }) + location.href));
    expect(kept).not.toContain(RARE);
  });
});
