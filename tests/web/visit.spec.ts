/*
 * Follows visits to mini-apps from opening to closing and compares what is shown with what is
 * booked in the journal, statistics, settings and event log. The page clock gives a visit its
 * length without real waiting. Several tests press twice within a single call in the page, because
 * separate clicks from outside would leave the app time to react in between. On the small phone,
 * the question after a visit leads on to a reminder instead of straight back.
 */
import type { Page } from '@playwright/test';
import { expect, stored, test } from './app';

const settings = { onboarded: true };

/**
 * Gives the contents of the logged events with this name, in order, so that a test can check their
 * number as well as their fields.
 */
async function events(page: Page, name: string) {
  const log = (await stored(page))['ombri.events'] as { events: { n: string; p: object }[] };
  return log.events.flatMap(({ n, p }) => (n === name ? [p] : []));
}

test.describe('a visit', () => {
  test.use({ stored: { 'ombri.settings': settings } });

  test('from a link to "Did that help?", and it is still there after a restart', async ({ page }) => {
    await page.goto('/play/slime');
    await expect(page.getByRole('button', { name: 'Close' })).toBeVisible();
    // A visit of 46 seconds is long enough for the question to be asked on closing.
    await page.clock.fastForward(46_000);
    await page.getByRole('button', { name: 'Close' }).click();
    await expect(page.getByText('How do you feel after Slime?')).toBeVisible();
    await page.getByRole('tab', { name: 'More like this' }).click();

    // Two quick fingers: one mood, and one screen closes.
    await page.getByRole('button', { name: 'Good' }).evaluate((face: HTMLElement) => {
      face.click();
      face.click();
    });
    await expect(page.getByRole('tab', { name: 'Today' })).toBeVisible();

    const visit = { appId: 'slime', category: 'fidget', from: 'link' };
    // One check for both sides of the restart. Before it, toPass repeats the whole check until the
    // writes have arrived; after it, the check must hold at once. The arrays must match in length
    // too, so a second mood or a second session would fail. "Good" is kept as mood 4 and "More
    // like this" as preference 1.
    const check = async () => {
      expect((await stored(page))['ombri.journal']?.moods).toMatchObject([{ mood: 4, source: 'slime', afterPlay: true }]);
      expect((await stored(page))['ombri.stats']).toMatchObject({ recents: ['slime'], plays: { slime: { count: 1 } } });
      expect((await stored(page))['ombri.settings']).toMatchObject({ recPrefs: { slime: 1 } });
      expect(await events(page, 'session_start')).toEqual([visit]);
      expect(await events(page, 'session_end')).toMatchObject([visit]);
      expect(await events(page, 'help_answer')).toMatchObject([{ appId: 'slime', mood: 4, pref: 1, skipped: false }]);
    };
    await expect(check).toPass();
    await page.reload();
    await expect(page.getByRole('tab', { name: 'Today' })).toBeVisible();
    await check();

    await page.goto('/category/fidget');
    await page.getByRole('tab', { name: 'Most played' }).click();
    await expect(page.getByRole('button', { name: /^Slime\./ })).toBeInViewport();
  });

  test('ends with the question: behind it nothing rings, ends or is saved', async ({ page }) => {
    await page.goto('/play/meditation-timer');
    await page.getByRole('button', { name: 'Begin · 10 min' }).click();
    await page.clock.fastForward(120_000);
    await page.getByRole('button', { name: 'Close' }).click();
    await expect(page.getByText('Did that help?')).toBeVisible();
    // Eight of the ten minutes were left, and fifteen go by. If the timer were still running
    // behind the question, it would end here.
    await page.clock.fastForward(900_000);
    await page.waitForTimeout(500);
    await expect(page.getByText('Well sat')).toBeHidden();
    await page.getByRole('button', { name: 'Skip' }).click();
    await expect(page.getByRole('tab', { name: 'Today' })).toBeVisible();
    // It may be that nothing was saved at all, which counts as 0 sessions.
    expect((await stored(page))['ombri.save.meditation-timer']?.sessions ?? 0).toBe(0);
  });

  test('is booked when the app is left, for the phone may end it there', async ({ page }) => {
    await page.goto('/play/slime');
    await expect(page.getByRole('button', { name: 'Close' })).toBeVisible();
    await page.waitForTimeout(300); // the visit begins just after its screen can be seen
    await page.clock.fastForward(600_000);
    await page.evaluate(() => {
      // The page is not really hidden, so the property is laid over the browser's own on this
      // document, and the event is sent by hand.
      Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    });
    const booked = async () => ((await stored(page))['ombri.stats']?.plays as Record<string, { count: number; totalMs: number }>)?.slime;
    await expect.poll(booked).toMatchObject({ count: 1 });
    // At least, not exactly: the real time that passes around the jump may be added.
    expect((await booked()).totalMs).toBeGreaterThanOrEqual(600_000);
  });

  test('in a second tab keeps what the first one saved', async ({ page, context }) => {
    await page.goto('/play/cloud-watching');
    await expect(page.getByRole('button', { name: 'Add to favourites' })).toBeVisible();
    // A page in the same context shares its storage. The first tab is already open and has loaded
    // its statistics before the second one writes.
    const other = await context.newPage();
    await other.goto('/play/candle-gaze');
    await other.getByRole('button', { name: 'Add to favourites' }).click();
    const favorites = async () => (await stored(page))['ombri.stats']?.favorites;
    await expect.poll(favorites).toEqual(['candle-gaze']);
    await page.getByRole('button', { name: 'Add to favourites' }).click();
    // The newest comes first. If the first tab wrote back just what it had loaded, candle-gaze
    // would be lost.
    await expect.poll(favorites).toEqual(['cloud-watching', 'candle-gaze']);
  });

  test('an id that nobody knows shows the way back and books nothing', async ({ page }) => {
    // A name that plain JavaScript objects inherit: a bare lookup by this id would find a function
    // instead of nothing. The same goes for toString below.
    await page.goto('/play/constructor');
    await expect(page.getByRole('heading', { name: 'This one needs a breather' })).toBeVisible();
    await page.getByRole('button', { name: 'Close' }).click();
    await expect(page.getByRole('tab', { name: 'Today' })).toBeVisible();
    expect(await events(page, 'session_start')).toEqual([]);
    expect((await stored(page))['ombri.stats']?.recents ?? []).toEqual([]);

    await page.goto('/category/toString');
    await page.getByRole('button', { name: 'Go back' }).click();
    await expect(page.getByRole('tab', { name: 'Today' })).toBeVisible();
  });

  test('a mini-app found in Explore opens once, and leads back to where the user was', async ({ page }) => {
    await page.goto('/explore');
    await page.getByLabel('Search apps').fill('zen');
    const tile = page.getByRole('button', { name: /^Zen Garden\./ });
    await tile.evaluate((element: HTMLElement) => {
      element.click();
      element.click();
    });
    await page.getByRole('button', { name: 'Close' }).click();
    await expect(tile).toBeVisible();
    await expect(page.getByLabel('Search apps')).toHaveValue('zen');
    // One event despite two clicks, and it names browsing, not a link, as the way in.
    expect(await events(page, 'session_start')).toMatchObject([{ appId: 'zen-garden', from: 'browse' }]);
  });
});

test.describe('on a small phone', () => {
  // A mood after play that is already in the journal when the visit begins.
  const helped = { id: 'a', at: 0, mood: 4, emotions: [], source: 'slime', afterPlay: true };
  test.use({
    viewport: { width: 360, height: 640 },
    now: '2026-12-17T20:05:00+01:00',
    stored: { 'ombri.settings': settings, 'ombri.journal': { moods: [helped] } },
  });

  test('the second tap on a face does not change the reminder that appears under it', async ({ page }) => {
    await page.goto('/play/slime');
    await expect(page.getByRole('button', { name: 'Close' })).toBeVisible();
    await page.clock.fastForward(46_000);
    await page.getByRole('button', { name: 'Close' }).click();
    const face = page.getByRole('button', { name: 'Good' });
    await face.click({ trial: true }); // the sheet stands still
    await face.evaluate(async (element: HTMLElement) => {
      // The place is measured before the click, since an element that has left the page has no
      // size or position.
      const { x, y, width, height } = element.getBoundingClientRect();
      element.click();
      // Waits frame by frame until the face is gone, then clicks whatever has come to lie at the
      // same point.
      while (element.isConnected) await new Promise(requestAnimationFrame);
      (document.elementFromPoint(x + width / 2, y + height / 2) as HTMLElement).click();
    });
    await expect(page.getByText('Want a gentle nudge tomorrow?')).toBeVisible();
    // Had the second tap reached one of the days, the reminder would no longer say "Every day".
    await expect(page.getByText('21:30 · Every day')).toBeVisible();
    // The days are switches: with all seven on, a tap on Fri takes just Friday out.
    await page.getByRole('button', { name: 'Fri' }).click();
    await expect(page.getByText('21:30 · Mon, Tue, Wed, Thu, Sat, Sun')).toBeVisible();
  });
});
