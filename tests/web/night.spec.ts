/*
 * Checks the quiet end of a night: the goal of counted sheep, the sleep timer that ends sound and
 * scene, the touch that wakes it, and the dimming when nobody touches the page. Stored timers of
 * seconds keep the waits short. Sound is measured on the audio clock through listen, while
 * page.clock moves or halts the time of the scripts, so the two can be told apart.
 */
import type { Page } from '@playwright/test';
import { button, expect, stored, test } from './app';
import { levels, listen } from './listen';

const SETTINGS = { 'ombri.settings': { onboarded: true, askAfterPlay: false } };
/** White noise is equally loud at all times; no sheep that makes a sound comes on its own. */
const QUIET = { v: 1, total: 40, best: 2, pace: 'off', goal: 0, notes: false, ambient: 'white-noise', vol: 0.5 };

const timer = (page: Page) => page.getByRole('timer');
const meadow = (page: Page) => button(page, 'Moonlit meadow. Tap to send a sheep.');

test.describe('count sheep', () => {
  test.use({ stored: { ...SETTINGS, 'ombri.save.counting-sheep': { ...QUIET, goal: 3, ambient: 'none' } } });

  test('to a goal, and begin a new night', async ({ page }) => {
    test.slow(); // a sheep takes its time
    await page.goto('/play/counting-sheep');
    await meadow(page).click();
    await button(page, 'Send a sheep').click();
    await expect(page.getByText('Breathe in as one leaps…')).toBeVisible({ timeout: 30_000 });
    await expect(page.getByText(/^You counted 3 sheep in 0:\d\d\. Let your eyes close whenever they want to\.$/)).toBeVisible({
      timeout: 60_000,
    });
    await button(page, 'Start a new night').click();
    await expect(page.getByText('Tap the meadow to send a sheep')).toBeVisible();
    await button(page, 'Settings').click();
    await expect(page.getByText('Longest night: 3 sheep')).toBeVisible();
    // The stored total of 40 grows by 3 to 43, and a night of 3 beats the best of 2.
    await expect.poll(async () => (await stored(page))['ombri.save.counting-sheep']).toMatchObject({ total: 43, best: 3 });
  });
});

test.describe('sleep mode', () => {
  // A quarter of a minute, so that nobody has to wait for a quarter of an hour.
  test.use({
    stored: { ...SETTINGS, 'ombri.save.counting-sheep': QUIET, 'ombri.save.counting-sheep:sleep': { timer: 0.25, autoDim: true } },
  });

  test('ends the sound at its minute while no script timer runs, and a touch wakes the scene', async ({ page }) => {
    // Has to come before goto, as an init script only affects pages loaded after it.
    await listen(page);
    await page.goto('/play/counting-sheep');
    const sixLeft = await page.waitForFunction(
      () => {
        if (!document.querySelector('[aria-label="Sleep timer 0:06 left"]')) return;
        const steps = window.heard(20);
        // If the latest step was heard at 10 s, the sound should end at 16 s. The mean level of
        // the remembered sound is the measure for what counts as loud later.
        return { endsAt: (steps.at(-1)?.at ?? 0) + 6, full: steps.reduce((sum, { level }) => sum + level, 0) / steps.length };
      },
      undefined,
      { polling: 30 },
    );
    const { endsAt, full } = (await sixLeft.jsonValue()) as { endsAt: number; full: number };
    // With silence here, the comparisons with half of full would mean nothing.
    expect(full).toBeGreaterThan(0.001);
    // Halts the script timers half a second from now, well before the end, so the sound must stop
    // without their help.
    await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 500);

    await expect(timer(page)).toBeHidden({ timeout: 15_000 });
    const steps = await levels(page);
    const last = steps.findLast(({ level }) => level > full / 2);
    // For an expected end at 16 s, the last loud step may lie between 15.8 and 16.8 s.
    expect(Math.abs((last?.at ?? 0) - endsAt - 0.3)).toBeLessThan(0.5);

    await page.clock.resume();
    await button(page, 'Wake the scene').click();
    // The touch starts the quarter of a minute anew, so ten seconds or more are left.
    await expect(timer(page)).toHaveAccessibleName(/^Sleep timer 0:1\d left$/);
    await expect(button(page, 'Wake the scene')).toBeHidden();
    await expect.poll(async () => (await levels(page)).at(-1)?.level, { timeout: 10_000 }).toBeGreaterThan(full / 2);
  });
});

test.describe('a sleeping scene', () => {
  // 0.05 minutes are 3 seconds.
  test.use({ stored: { ...SETTINGS, 'ombri.save.aquarium:sleep': { timer: 0.05, autoDim: true } } });

  test('is only woken by a touch on its hidden buttons, but Close closes it', async ({ page }) => {
    await page.goto('/play/aquarium');
    await expect(button(page, 'Wake the scene')).toBeVisible();
    await page.waitForTimeout(3000);
    // A missing box gives 0 for x, and the next check then fails with its message.
    const { x = 0, y = 0 } = (await page.getByLabel('Choose fish').boundingBox()) ?? {};
    expect(x, 'it has its place').toBeGreaterThan(100);
    // Hits the place of the hidden button, 22 px in from its corner. The touch may wake the scene
    // but not open the list of fish.
    await page.touchscreen.tap(x + 22, y + 22);
    await expect(button(page, 'Wake the scene')).toBeHidden();
    await expect(page.getByText('Your fish')).toBeHidden();

    // Nothing is pressed here: the 3 seconds run out again and the scene falls asleep by itself.
    await expect(button(page, 'Wake the scene')).toBeVisible();
    await button(page, 'Close').last().click();
    await expect(page).toHaveURL(/\/$/);
  });
});

test.describe('a scene that nobody touches', () => {
  test.use({ stored: { ...SETTINGS, 'ombri.save.counting-sheep': { ...QUIET, ambient: 'none' } } });

  /** How dark the sheet over the scene is. */
  const darkness = (page: Page) =>
    page.evaluate(() => {
      const styles = [...document.querySelectorAll('div')].map((element) => getComputedStyle(element));
      // The sheet is known by its looks, black and open to touches beneath it. Without one the
      // result is undefined, which matches neither '0' nor '0.58'.
      return styles.find((style) => style.backgroundColor === 'rgb(0, 0, 0)' && style.pointerEvents === 'none')?.opacity;
    });

  test('dims after 45 seconds, until a touch', async ({ page }) => {
    await page.goto('/play/counting-sheep');
    await expect(meadow(page)).toBeVisible();
    await expect.poll(() => darkness(page)).toBe('0');
    await page.clock.fastForward(46_000);
    await expect.poll(() => darkness(page), { timeout: 15_000 }).toBe('0.58');
    await meadow(page).click();
    await expect.poll(() => darkness(page)).toBe('0');

    // Neither does it dim under a hand that is busy in a sheet.
    await button(page, 'Settings').click();
    await page.clock.fastForward(40_000);
    await page.getByRole('tab', { name: 'Lazy' }).click();
    // 60 seconds have passed since the sheet was opened, but only 20 since the last tap, so the 45
    // are not reached.
    await page.clock.fastForward(20_000);
    // Real time for a wrong dimming to show, since the check below reads the value just once.
    await page.waitForTimeout(1500);
    expect(await darkness(page)).toBe('0');
  });
});
