/*
 * Checks two quiet places: a sky where a written thought is given to a cloud, and a scene to stay
 * in for some minutes. The first test follows one thought from the text field to its
 * disappearance, and then searches what the browser has kept for it. The second makes three stays,
 * cut short, paused and complete, and checks which of them count and for how long. Each group adds
 * its own save to the shared settings, and the expected totals build on those saves.
 */
import type { Locator } from '@playwright/test';
import { expect, stored, test } from './app';

const settings = { 'ombri.settings': { onboarded: true, askAfterPlay: false } };
/**
 * A word unlikely to turn up in stored data by itself, so finding it would mean that the thought
 * was kept.
 */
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
    // `runFor` fires the timers along the way, where `fastForward` jumps, so the sky gets its
    // frames before it is tapped.
    await page.clock.runFor(500);
    // With nothing written, a tap on a cloud brings a hint. The same point is tapped again below,
    // so the cloud must still be under it then.
    await sky.click({ position: cloud });
    await expect(page.getByText('Write a thought below, then tap a cloud')).toBeVisible();
    await expect(send).toBeDisabled();

    await bar.fill(`${RARE} 😟`);
    await page.waitForTimeout(600); // while it stands there, a draft would be saved
    await page.clock.fastForward(2600);
    await expect(page.getByText('Now tap a cloud to give it your thought')).toBeVisible();
    await sky.click({ position: cloud });
    // The emptied field shows that the cloud took the thought. The next tap at the same point
    // therefore meets a cloud that is already carrying one.
    await expect(bar).toHaveValue('');
    await sky.click({ position: cloud });
    await expect(page.getByText('That cloud is already carrying a thought')).toBeVisible();

    await page.getByRole('button', { name: 'Switch to dusk' }).click();
    // The button names the mode it leads to, so “Switch to day” means that dusk is on.
    await expect(page.getByRole('button', { name: 'Switch to day' })).toBeVisible();
    await page.clock.runFor(18_600);
    await expect(page.getByText('1 thought has drifted away')).toBeVisible();
    // The message counts this visit's single thought, while the save goes on from the 4 it started
    // with.
    await expect.poll(async () => (await stored(page))['ombri.save.cloud-watching']).toMatchObject({ released: 5, mode: 'dusk' });

    const all = await stored(page);
    expect(all['ombri.journal']?.released).toEqual([expect.objectContaining({ method: 'cloud-watching' })]);
    const kept = JSON.stringify(all) + (await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }) + location.href));
    // The journal check above accepts further fields in its entry, so the text itself is searched
    // for, in stored data, raw storage and the address.
    expect(kept).not.toContain(RARE);
  });
});

test.describe('safe place', () => {
  test.use({ stored: { ...settings, 'ombri.save.safe-place': { v: 1, scene: 'fjord', minutes: 3 } } });

  test('only a stay counts, and it may go on', async ({ page }) => {
    await page.goto('/play/safe-place');
    const go = page.getByRole('button', { name: 'Go to Fjord · 3 min' });
    const leave = page.getByRole('button', { name: 'Leave' });
    const place = page.getByRole('button', { name: 'Tap to show or hide controls' });
    /** The controls may hide again before a slow browser has found them. */
    const press = (button: Locator) =>
      expect(async () => {
        if (!(await button.isVisible())) await place.click({ position: { x: 160, y: 100 } });
        await button.click({ timeout: 2000 });
      }).toPass();
    const kept = async () => (await stored(page))['ombri.save.safe-place'];
    await go.click();
    await page.clock.runFor(2500);
    await expect(page.getByText('Between the cliffs the water lies flat and dark.')).toBeVisible();
    // Leaving after 2.5 seconds is no stay: no welcome follows, and the next stay is still counted
    // as visit 1.
    await press(leave);
    await expect(go).toBeVisible();
    await page.clock.runFor(1000);
    await expect(page.getByText('Welcome back')).toBeHidden();

    await go.click();
    await page.clock.runFor(5000);
    await expect(leave).toBeHidden();
    await page.clock.fastForward(15_000);
    await press(page.getByRole('button', { name: 'Pause' }));
    await page.clock.fastForward(60_000);
    await expect(leave).toBeHidden(); // also while paused
    await press(leave);
    // The stay ran for 5 + 15 = 20 seconds and a little real time. With the paused minute it would
    // read at least 1:20.
    await expect(page.getByText(/You spent 0:[23]\d in Fjord/)).toBeVisible();
    await expect.poll(async () => (await kept())?.visits).toBe(1);

    await page.clock.runFor(600);
    await page.getByRole('button', { name: 'Stay a little longer' }).click();
    // One second more than the three minutes chosen, so the stay ends by itself.
    await page.clock.fastForward(181_000);
    await expect(page.getByText('You spent 3:00 in Fjord')).toBeVisible();
    await expect.poll(async () => (await kept())?.visits).toBe(2);
    // About 20 seconds from the stay that was left and 180 from the full one make a little over
    // 200.
    expect((await kept())?.totalSec).toBeGreaterThan(200);
    expect((await kept())?.totalSec).toBeLessThan(220);
  });
});
