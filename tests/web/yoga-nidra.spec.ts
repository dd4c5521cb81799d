/*
 * Runs guided practices of twenty and ten minutes in moments by moving the page's clock forward.
 * The first ends in sleep and is followed by ear, through the measured level of its sound; the
 * second ends in waking and is followed through its texts and its save. Both check that a finished
 * practice is counted once, with its minutes.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, test } from './app';
import { levels, listen } from './listen';

const SETTINGS = { 'ombri.settings': { onboarded: true, askAfterPlay: false } };
/** Rain is equally loud at all times. */
const RAIN = { v: 1, sound: 'rain', volume: 0.8, bells: false };

// The default has settings but no save, so the short practice starts from zero. The group below
// adds the rain.
test.use({ now: '2026-03-07T22:00:00+01:00', stored: SETTINGS });

const saved = async (page: Page) => (await stored(page))['ombri.save.yoga-nidra'];

test.describe('a practice', () => {
  test.use({ stored: { ...SETTINGS, 'ombri.save.yoga-nidra': RAIN } });

  test('leads from the first words into sleep, and takes its sound along', async ({ page }) => {
    await listen(page);
    const loudness = async () => (await levels(page, 100)).at(-1)?.level ?? 0;
    await page.goto('/play/yoga-nidra');
    await expect(button(page, 'Twenty minute practice')).toHaveAttribute('aria-pressed', 'true');
    await expect(button(page, 'I rest deeply and wake refreshed.')).toHaveAttribute('aria-pressed', 'true');
    await button(page, 'Begin · 20 min').click();
    // The whole takes a little longer than its name says: 20 minutes and between 10 and 19
    // seconds.
    await expect(page.getByText(/^20:1\d left$/)).toBeVisible();
    await expect(page.getByText('Settling')).toBeVisible();
    await expect.poll(loudness).toBeGreaterThan(0.0005);

    // The buttons sink into the dark: the first touch only brings them back.
    await page.clock.fastForward(9000);
    const { x = 0, y = 0 } = (await button(page, 'Pause').boundingBox()) ?? {};
    await page.touchscreen.tap(x + 30, y + 30);
    await button(page, 'Pause').click();
    // Read while paused. A minute passes on the clock, and the same text must still be there, so a
    // pause really stops the count.
    const left = await page.getByText(/ left$/).textContent();
    await page.clock.fastForward(60_000);
    await expect(page.getByText(left ?? '')).toBeVisible();
    await button(page, 'Resume').click();

    // 20 minutes and 30 seconds, just beyond the 20:1x that were left. A fast-forward fires a due
    // timer at most once, so the page cannot get here by counting ticks.
    await page.clock.fastForward(1_230_000);
    await expect(page.getByText('Rest now.')).toBeVisible();
    await expect(page.getByText('The sound will fade away by itself.')).toBeVisible();
    // The practice is over, but its sound plays on into sleep; it takes the ten minutes below to
    // fade.
    expect(await loudness()).toBeGreaterThan(0.0005);
    await expect.poll(() => saved(page)).toMatchObject({ sessions: 1, minutes: 20 });
    await page.clock.fastForward(600_000);
    await expect(page.getByText('The sound has faded.')).toBeVisible();
    await expect.poll(loudness).toBeLessThan(0.0001);

    await button(page, 'Summary').click();
    await expect(page.getByText('20 minutes of yoga nidra · “I rest deeply and wake refreshed.”')).toBeVisible();
  });
});

test('a short practice of one’s own words wakes gently, and can be done again', async ({ page }) => {
  await page.goto('/play/yoga-nidra');
  await button(page, 'Ten minute practice').click();
  await page.getByRole('tab', { name: 'Wake gently' }).click();
  await page.getByRole('tab', { name: 'Silence' }).click();
  await page.getByLabel('Your sankalpa').fill(' I take my time. ');
  await button(page, 'Begin · 10 min').click();
  await page.clock.fastForward(115_000);
  // The quotation marks close right around the words, so the spaces typed before and after them
  // must have been cut off.
  await expect(page.getByText('“I take my time.”')).toBeVisible();
  // With the 115 seconds before, 715 have passed, more than the 619 that 10:19 would take.
  await page.clock.fastForward(600_000);
  await expect(page.getByText('10 minutes of yoga nidra · “I take my time.”')).toBeVisible();
  await expect(page.getByLabel('All time 10m')).toBeVisible();
  await page.clock.runFor(1000);
  await button(page, 'Practise again').click();
  await expect(page.getByText(/^10:1\d left$/)).toBeVisible();
  await button(page, 'Restart').click();
  await expect(button(page, 'Begin · 10 min')).toBeVisible();
  // The second practice was begun but restarted, so it adds neither a session nor minutes. The
  // chosen length and ending are kept.
  await expect.poll(() => saved(page)).toMatchObject({ sessions: 1, minutes: 10, length: 'short', ending: 'wake' });
});
